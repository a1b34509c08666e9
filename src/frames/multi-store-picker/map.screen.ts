// A file of its own: to ask for the whole room late would bring all of it.
export { MultiStorePickerComponent } from '../../locations';
