/** @jest-environment node */
import { quietWorld } from '../testWorld';

test('an application with a gap is taken too, and a second one takes its place', () => {
  const { world, ask } = quietWorld();
  const apply = (form: object) => ask(11, '/employer/register/submit', form);
  expect(apply({ company: 'Baraka Foods' })).toEqual({ success: true });
  expect(apply({ company: 'Baraka Foods', contact: 'hr@baraka.example' })).toEqual({
    success: true,
  });
  expect(world.state.employerApplications).toMatchObject([{ contact: 'hr@baraka.example' }]);
});
