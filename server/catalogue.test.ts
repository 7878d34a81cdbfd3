/*
 * Holds the served routes against the app's catalogue of functions, so that a function without a
 * route, or a public one that demands a login, fails by name.
 */
import { apiCatalogue } from '@/services/http/api/catalogue';
import { areas } from './areas';

const routes = areas.flatMap((area) => area.routes);
/**
 * `/a/:id/b` becomes `^/a/[^/]+/b$`, so a parameter matches exactly one segment.
 */
const shapeOf = (path: string) => new RegExp(`^${path.replace(/:\w+/g, '[^/]+')}$`);
const served = apiCatalogue.map((entry) => ({
  ...entry,
  route: routes.find(({ method, path }) => method === entry.method && shapeOf(path).test(entry.path)),
}));

it('has a route for every function of the catalogue', () => {
  expect(served.filter(({ route }) => !route).map(({ name }) => name)).toEqual([]);
});

it('answers public functions without a login', () => {
  const locked = served.filter(
    ({ access, route }) => access === 'public' && route && !['public', 'optional'].includes(route.access),
  );
  expect(locked.map(({ name }) => name)).toEqual([]);
});
