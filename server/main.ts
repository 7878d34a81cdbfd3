import { createServer } from './app';

const port = Number(process.env.PORT ?? 3000);
const server = await createServer({ port });
console.log(await server.listen());
