import type { ComponentType } from 'react';
import type { ColorValue } from 'react-native';

// The one place that takes icons out of their package, one at a time: its root would bring all of them.
export { default as ArrowLeftIcon } from 'lucide-react-native/icons/arrow-left';
export { default as ArrowRightIcon } from 'lucide-react-native/icons/arrow-right';
export { default as AwardIcon } from 'lucide-react-native/icons/award';
export { default as BellIcon } from 'lucide-react-native/icons/bell';
export { default as BellOffIcon } from 'lucide-react-native/icons/bell-off';
export { default as BikeIcon } from 'lucide-react-native/icons/bike';
export { default as CalendarIcon } from 'lucide-react-native/icons/calendar';
export { default as CalendarCheckIcon } from 'lucide-react-native/icons/calendar-check';
export { default as CalendarDaysIcon } from 'lucide-react-native/icons/calendar-days';
export { default as CameraIcon } from 'lucide-react-native/icons/camera';
export { default as CaptionsIcon } from 'lucide-react-native/icons/captions';
export { default as CaptionsOffIcon } from 'lucide-react-native/icons/captions-off';
export { default as ChartNoAxesColumnIcon } from 'lucide-react-native/icons/chart-no-axes-column';
export { default as CheckIcon } from 'lucide-react-native/icons/check';
export { default as ChevronDownIcon } from 'lucide-react-native/icons/chevron-down';
export { default as ChevronLeftIcon } from 'lucide-react-native/icons/chevron-left';
export { default as ChevronRightIcon } from 'lucide-react-native/icons/chevron-right';
export { default as ChevronUpIcon } from 'lucide-react-native/icons/chevron-up';
export { default as CircleIcon } from 'lucide-react-native/icons/circle';
export { default as CircleAlertIcon } from 'lucide-react-native/icons/circle-alert';
export { default as CircleCheckIcon } from 'lucide-react-native/icons/circle-check';
export { default as CircleHelpIcon } from 'lucide-react-native/icons/circle-help';
export { default as CirclePlayIcon } from 'lucide-react-native/icons/circle-play';
export { default as ClockIcon } from 'lucide-react-native/icons/clock';
export { default as CopyIcon } from 'lucide-react-native/icons/copy';
export { default as DumbbellIcon } from 'lucide-react-native/icons/dumbbell';
export { default as EllipsisIcon } from 'lucide-react-native/icons/ellipsis';
export { default as EllipsisVerticalIcon } from 'lucide-react-native/icons/ellipsis-vertical';
export { default as ExternalLinkIcon } from 'lucide-react-native/icons/external-link';
export { default as EyeIcon } from 'lucide-react-native/icons/eye';
export { default as EyeOffIcon } from 'lucide-react-native/icons/eye-off';
export { default as FileTextIcon } from 'lucide-react-native/icons/file-text';
export { default as FlameIcon } from 'lucide-react-native/icons/flame';
export { default as GiftIcon } from 'lucide-react-native/icons/gift';
export { default as HeartIcon } from 'lucide-react-native/icons/heart';
export { default as HouseIcon } from 'lucide-react-native/icons/house';
export { default as InfoIcon } from 'lucide-react-native/icons/info';
export { default as LayersIcon } from 'lucide-react-native/icons/layers';
export { default as LayoutGridIcon } from 'lucide-react-native/icons/layout-grid';
export { default as LeafIcon } from 'lucide-react-native/icons/leaf';
export { default as ListFilterIcon } from 'lucide-react-native/icons/list-filter';
export { default as ListOrderedIcon } from 'lucide-react-native/icons/list-ordered';
export { default as ListVideoIcon } from 'lucide-react-native/icons/list-video';
export { default as LockIcon } from 'lucide-react-native/icons/lock';
export { default as LogOutIcon } from 'lucide-react-native/icons/log-out';
export { default as MailIcon } from 'lucide-react-native/icons/mail';
export { default as MessageCircleIcon } from 'lucide-react-native/icons/message-circle';
export { default as MinusIcon } from 'lucide-react-native/icons/minus';
export { default as MoonIcon } from 'lucide-react-native/icons/moon';
export { default as MusicIcon } from 'lucide-react-native/icons/music';
export { default as PackageIcon } from 'lucide-react-native/icons/package';
export { default as PauseIcon } from 'lucide-react-native/icons/pause';
export { default as PencilIcon } from 'lucide-react-native/icons/pencil';
export { default as PersonStandingIcon } from 'lucide-react-native/icons/person-standing';
export { default as PlayIcon } from 'lucide-react-native/icons/play';
export { default as PlusIcon } from 'lucide-react-native/icons/plus';
export { default as QuoteIcon } from 'lucide-react-native/icons/quote';
export { default as RadioIcon } from 'lucide-react-native/icons/radio';
export { default as RefreshCwIcon } from 'lucide-react-native/icons/refresh-cw';
export { default as RepeatIcon } from 'lucide-react-native/icons/repeat';
export { default as RotateCcwIcon } from 'lucide-react-native/icons/rotate-ccw';
export { default as RotateCwIcon } from 'lucide-react-native/icons/rotate-cw';
export { default as SearchIcon } from 'lucide-react-native/icons/search';
export { default as SearchXIcon } from 'lucide-react-native/icons/search-x';
export { default as SettingsIcon } from 'lucide-react-native/icons/settings';
export { default as Share2Icon } from 'lucide-react-native/icons/share-2';
export { default as ShieldIcon } from 'lucide-react-native/icons/shield';
export { default as SkipForwardIcon } from 'lucide-react-native/icons/skip-forward';
export { default as SlidersHorizontalIcon } from 'lucide-react-native/icons/sliders-horizontal';
export { default as SparklesIcon } from 'lucide-react-native/icons/sparkles';
export { default as SproutIcon } from 'lucide-react-native/icons/sprout';
export { default as StarIcon } from 'lucide-react-native/icons/star';
export { default as SunIcon } from 'lucide-react-native/icons/sun';
export { default as TargetIcon } from 'lucide-react-native/icons/target';
export { default as TicketIcon } from 'lucide-react-native/icons/ticket';
export { default as TimerIcon } from 'lucide-react-native/icons/timer';
export { default as Trash2Icon } from 'lucide-react-native/icons/trash-2';
export { default as TrendingUpIcon } from 'lucide-react-native/icons/trending-up';
export { default as TriangleAlertIcon } from 'lucide-react-native/icons/triangle-alert';
export { default as TrophyIcon } from 'lucide-react-native/icons/trophy';
export { default as UserIcon } from 'lucide-react-native/icons/user';
export { default as UsersIcon } from 'lucide-react-native/icons/users';
export { default as VideoIcon } from 'lucide-react-native/icons/video';
export { default as Volume2Icon } from 'lucide-react-native/icons/volume-2';
export { default as VolumeXIcon } from 'lucide-react-native/icons/volume-x';
export { default as WifiOffIcon } from 'lucide-react-native/icons/wifi-off';
export { default as XIcon } from 'lucide-react-native/icons/x';
export { default as ZapIcon } from 'lucide-react-native/icons/zap';

// The browser's types of the drawing library leave out what icons take from it.
declare module 'react-native-svg' {
  interface SvgProps {
    color?: ColorValue;
    fill?: ColorValue;
    strokeWidth?: string | number;
  }
}

/** An icon as a component takes it. */
export type IconComponent = ComponentType<{ size?: number; color?: string; strokeWidth?: number; fill?: string }>;
