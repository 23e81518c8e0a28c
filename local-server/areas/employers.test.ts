/** @jest-environment node */
import { quietWorld } from '@/local-server/testWorld';

test('an incomplete application is accepted too, and a second one replaces it', () => {
  const { world, ask } = quietWorld();
  const apply = (form: object) => ask(11, '/employer/register/submit', form);
  expect(apply({ company: 'Baraka Foods' })).toEqual({ success: true });
  expect(apply({ company: 'Baraka Foods', contact: 'hr@baraka.example' })).toEqual({
    success: true,
  });
  // `toMatchObject` also compares the length of an array, so this fails if the first application
  // is still there beside the second.
  expect(world.state.employerApplications).toMatchObject([{ contact: 'hr@baraka.example' }]);
});
