import { EquipmentIcon, type IconProps } from './EquipmentIcon';

export const Dumbbell8Icon = (props: IconProps) => <EquipmentIcon name="Dumbbell8Icon" {...props} />;
export const NoneIcon = (props: IconProps) => <EquipmentIcon name="NoneIcon" {...props} />;
export const HandGripIcon = (props: IconProps) => <EquipmentIcon name="HandGripIcon" {...props} />;
export const Dumbbell7Icon = (props: IconProps) => <EquipmentIcon name="Dumbbell7Icon" {...props} />;
export const Weight2Icon = (props: IconProps) => <EquipmentIcon name="Weight2Icon" {...props} />;
export const Machine5Icon = (props: IconProps) => <EquipmentIcon name="Machine5Icon" {...props} />;
export const Dumbbell6Icon = (props: IconProps) => <EquipmentIcon name="Dumbbell6Icon" {...props} />;
export const Weight1Icon = (props: IconProps) => <EquipmentIcon name="Weight1Icon" {...props} />;
export const ChestExpander2Icon = (props: IconProps) => <EquipmentIcon name="ChestExpander2Icon" {...props} />;
export const Machine4Icon = (props: IconProps) => <EquipmentIcon name="Machine4Icon" {...props} />;
export const Dumbbell5Icon = (props: IconProps) => <EquipmentIcon name="Dumbbell5Icon" {...props} />;
export const Machine3Icon = (props: IconProps) => <EquipmentIcon name="Machine3Icon" {...props} />;
export const Weights2Icon = (props: IconProps) => <EquipmentIcon name="Weights2Icon" {...props} />;
export const Machine2Icon = (props: IconProps) => <EquipmentIcon name="Machine2Icon" {...props} />;
export const StationaryBike1Icon = (props: IconProps) => <EquipmentIcon name="StationaryBike1Icon" {...props} />;
export const PullUpBar1Icon = (props: IconProps) => <EquipmentIcon name="PullUpBar1Icon" {...props} />;
export const Dumbbell4Icon = (props: IconProps) => <EquipmentIcon name="Dumbbell4Icon" {...props} />;
export const PunchingBagIcon = (props: IconProps) => <EquipmentIcon name="PunchingBagIcon" {...props} />;
export const BoxingGlovesIcon = (props: IconProps) => <EquipmentIcon name="BoxingGlovesIcon" {...props} />;
export const Weights1Icon = (props: IconProps) => <EquipmentIcon name="Weights1Icon" {...props} />;
export const Treadmill2Icon = (props: IconProps) => <EquipmentIcon name="Treadmill2Icon" {...props} />;
export const WeightsIcon = (props: IconProps) => <EquipmentIcon name="WeightsIcon" {...props} />;
export const DumbbellsIcon = (props: IconProps) => <EquipmentIcon name="DumbbellsIcon" {...props} />;
export const BarrelsIcon = (props: IconProps) => <EquipmentIcon name="BarrelsIcon" {...props} />;
export const GymGlovesIcon = (props: IconProps) => <EquipmentIcon name="GymGlovesIcon" {...props} />;
export const VaultingHorseIcon = (props: IconProps) => <EquipmentIcon name="VaultingHorseIcon" {...props} />;
export const WeightIcon = (props: IconProps) => <EquipmentIcon name="WeightIcon" {...props} />;
export const StepIcon = (props: IconProps) => <EquipmentIcon name="StepIcon" {...props} />;
export const JumpingRopeIcon = (props: IconProps) => <EquipmentIcon name="JumpingRopeIcon" {...props} />;
export const ChestExpander1Icon = (props: IconProps) => <EquipmentIcon name="ChestExpander1Icon" {...props} />;
export const Machine1Icon = (props: IconProps) => <EquipmentIcon name="Machine1Icon" {...props} />;
export const MeasuringTapeIcon = (props: IconProps) => <EquipmentIcon name="MeasuringTapeIcon" {...props} />;
export const Treadmill1Icon = (props: IconProps) => <EquipmentIcon name="Treadmill1Icon" {...props} />;
export const ChestExpanderIcon = (props: IconProps) => <EquipmentIcon name="ChestExpanderIcon" {...props} />;
export const MedicineBallIcon = (props: IconProps) => <EquipmentIcon name="MedicineBallIcon" {...props} />;
export const MachineIcon = (props: IconProps) => <EquipmentIcon name="MachineIcon" {...props} />;
export const Dumbbell3Icon = (props: IconProps) => <EquipmentIcon name="Dumbbell3Icon" {...props} />;
export const Dumbbell2Icon = (props: IconProps) => <EquipmentIcon name="Dumbbell2Icon" {...props} />;
export const TrellisIcon = (props: IconProps) => <EquipmentIcon name="TrellisIcon" {...props} />;
export const Dumbbell1Icon = (props: IconProps) => <EquipmentIcon name="Dumbbell1Icon" {...props} />;
export const DumbbellIcon = (props: IconProps) => <EquipmentIcon name="DumbbellIcon" {...props} />;
export const YogaMatIcon = (props: IconProps) => <EquipmentIcon name="YogaMatIcon" {...props} />;
export const KettlebellsIcon = (props: IconProps) => <EquipmentIcon name="KettlebellsIcon" {...props} />;
export const StationaryBikeIcon = (props: IconProps) => <EquipmentIcon name="StationaryBikeIcon" {...props} />;
export const TreadmillIcon = (props: IconProps) => <EquipmentIcon name="TreadmillIcon" {...props} />;
export const PullUpBarIcon = (props: IconProps) => <EquipmentIcon name="PullUpBarIcon" {...props} />;
export const PunchingBallIcon = (props: IconProps) => <EquipmentIcon name="PunchingBallIcon" {...props} />;
export const BallIcon = (props: IconProps) => <EquipmentIcon name="BallIcon" {...props} />;
export const GymIcon = (props: IconProps) => <EquipmentIcon name="GymIcon" {...props} />;
export const RingsIcon = (props: IconProps) => <EquipmentIcon name="RingsIcon" {...props} />;
export const KettlebellIcon = (props: IconProps) => <EquipmentIcon name="KettlebellIcon" {...props} />;

export const ICON_MAP = {
  Dumbbell8Icon,
  HandGripIcon,
  Dumbbell7Icon,
  Weight2Icon,
  Machine5Icon,
  Dumbbell6Icon,
  Weight1Icon,
  ChestExpander2Icon,
  Machine4Icon,
  Dumbbell5Icon,
  Machine3Icon,
  Weights2Icon,
  Machine2Icon,
  StationaryBike1Icon,
  PullUpBar1Icon,
  Dumbbell4Icon,
  PunchingBagIcon,
  BoxingGlovesIcon,
  Weights1Icon,
  Treadmill2Icon,
  WeightsIcon,
  DumbbellsIcon,
  BarrelsIcon,
  GymGlovesIcon,
  VaultingHorseIcon,
  WeightIcon,
  StepIcon,
  JumpingRopeIcon,
  ChestExpander1Icon,
  Machine1Icon,
  MeasuringTapeIcon,
  Treadmill1Icon,
  ChestExpanderIcon,
  MedicineBallIcon,
  MachineIcon,
  Dumbbell3Icon,
  Dumbbell2Icon,
  TrellisIcon,
  Dumbbell1Icon,
  DumbbellIcon,
  YogaMatIcon,
  KettlebellsIcon,
  StationaryBikeIcon,
  TreadmillIcon,
  PullUpBarIcon,
  PunchingBallIcon,
  BallIcon,
  GymIcon,
  RingsIcon,
  KettlebellIcon,
  NoneIcon,
};
