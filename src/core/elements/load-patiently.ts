export { loadPatiently } from '../../shared/load-patiently';
