export { ICON_MAP } from './icons';
export { EQUIPMENT, EQUIPMENT_MAP } from './model/equipment';
