/** Every endpoint of the server as a typed function, one line each. */
export * from './accounts';
export * from './applications';
export * from './attachments';
export * from './authentication';
export * from './bankCards';
export * from './capital';
export * from './help';
export * from './market';
export * from './notifications';
export * from './operations';
export * from './options';
export * from './orders';
export * from './records';
export * from './security';
export * from './system';
export * from './verification';
