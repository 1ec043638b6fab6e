import { EquipmentIcon, type EquipmentIconProps } from './EquipmentIcon';

export const Dumbbell8Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Dumbbell8Icon" {...props} />;
export const NoneIcon = (props: EquipmentIconProps) => <EquipmentIcon name="NoneIcon" {...props} />;
export const HandGripIcon = (props: EquipmentIconProps) => <EquipmentIcon name="HandGripIcon" {...props} />;
export const Dumbbell7Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Dumbbell7Icon" {...props} />;
export const Weight2Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Weight2Icon" {...props} />;
export const Machine5Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Machine5Icon" {...props} />;
export const Dumbbell6Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Dumbbell6Icon" {...props} />;
export const Weight1Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Weight1Icon" {...props} />;
export const ChestExpander2Icon = (props: EquipmentIconProps) => <EquipmentIcon name="ChestExpander2Icon" {...props} />;
export const Machine4Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Machine4Icon" {...props} />;
export const Dumbbell5Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Dumbbell5Icon" {...props} />;
export const Machine3Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Machine3Icon" {...props} />;
export const Weights2Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Weights2Icon" {...props} />;
export const Machine2Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Machine2Icon" {...props} />;
export const StationaryBike1Icon = (props: EquipmentIconProps) => (
  <EquipmentIcon name="StationaryBike1Icon" {...props} />
);
export const PullUpBar1Icon = (props: EquipmentIconProps) => <EquipmentIcon name="PullUpBar1Icon" {...props} />;
export const Dumbbell4Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Dumbbell4Icon" {...props} />;
export const PunchingBagIcon = (props: EquipmentIconProps) => <EquipmentIcon name="PunchingBagIcon" {...props} />;
export const BoxingGlovesIcon = (props: EquipmentIconProps) => <EquipmentIcon name="BoxingGlovesIcon" {...props} />;
export const Weights1Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Weights1Icon" {...props} />;
export const Treadmill2Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Treadmill2Icon" {...props} />;
export const WeightsIcon = (props: EquipmentIconProps) => <EquipmentIcon name="WeightsIcon" {...props} />;
export const DumbbellsIcon = (props: EquipmentIconProps) => <EquipmentIcon name="DumbbellsIcon" {...props} />;
export const BarrelsIcon = (props: EquipmentIconProps) => <EquipmentIcon name="BarrelsIcon" {...props} />;
export const GymGlovesIcon = (props: EquipmentIconProps) => <EquipmentIcon name="GymGlovesIcon" {...props} />;
export const VaultingHorseIcon = (props: EquipmentIconProps) => <EquipmentIcon name="VaultingHorseIcon" {...props} />;
export const WeightIcon = (props: EquipmentIconProps) => <EquipmentIcon name="WeightIcon" {...props} />;
export const StepIcon = (props: EquipmentIconProps) => <EquipmentIcon name="StepIcon" {...props} />;
export const JumpingRopeIcon = (props: EquipmentIconProps) => <EquipmentIcon name="JumpingRopeIcon" {...props} />;
export const ChestExpander1Icon = (props: EquipmentIconProps) => <EquipmentIcon name="ChestExpander1Icon" {...props} />;
export const Machine1Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Machine1Icon" {...props} />;
export const MeasuringTapeIcon = (props: EquipmentIconProps) => <EquipmentIcon name="MeasuringTapeIcon" {...props} />;
export const Treadmill1Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Treadmill1Icon" {...props} />;
export const ChestExpanderIcon = (props: EquipmentIconProps) => <EquipmentIcon name="ChestExpanderIcon" {...props} />;
export const MedicineBallIcon = (props: EquipmentIconProps) => <EquipmentIcon name="MedicineBallIcon" {...props} />;
export const MachineIcon = (props: EquipmentIconProps) => <EquipmentIcon name="MachineIcon" {...props} />;
export const Dumbbell3Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Dumbbell3Icon" {...props} />;
export const Dumbbell2Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Dumbbell2Icon" {...props} />;
export const TrellisIcon = (props: EquipmentIconProps) => <EquipmentIcon name="TrellisIcon" {...props} />;
export const Dumbbell1Icon = (props: EquipmentIconProps) => <EquipmentIcon name="Dumbbell1Icon" {...props} />;
export const DumbbellIcon = (props: EquipmentIconProps) => <EquipmentIcon name="DumbbellIcon" {...props} />;
export const YogaMatIcon = (props: EquipmentIconProps) => <EquipmentIcon name="YogaMatIcon" {...props} />;
export const KettlebellsIcon = (props: EquipmentIconProps) => <EquipmentIcon name="KettlebellsIcon" {...props} />;
export const StationaryBikeIcon = (props: EquipmentIconProps) => <EquipmentIcon name="StationaryBikeIcon" {...props} />;
export const TreadmillIcon = (props: EquipmentIconProps) => <EquipmentIcon name="TreadmillIcon" {...props} />;
export const PullUpBarIcon = (props: EquipmentIconProps) => <EquipmentIcon name="PullUpBarIcon" {...props} />;
export const PunchingBallIcon = (props: EquipmentIconProps) => <EquipmentIcon name="PunchingBallIcon" {...props} />;
export const BallIcon = (props: EquipmentIconProps) => <EquipmentIcon name="BallIcon" {...props} />;
export const GymIcon = (props: EquipmentIconProps) => <EquipmentIcon name="GymIcon" {...props} />;
export const RingsIcon = (props: EquipmentIconProps) => <EquipmentIcon name="RingsIcon" {...props} />;
export const KettlebellIcon = (props: EquipmentIconProps) => <EquipmentIcon name="KettlebellIcon" {...props} />;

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
