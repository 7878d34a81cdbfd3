/** All pages about options are in one chunk: the bundler moves what several chunks share into the main bundle. */
export { EnquiryListScreen } from './EnquiryList';
export { OptionOrderScreen } from './OrderForm';
export { PositionClosingScreen } from './OrderForm/PositionClosing';
export { OrderListScreen } from './OrderList';
export { PositionListScreen } from './PositionList';
export { QuickEnquiryScreen } from './QuickEnquiry';
