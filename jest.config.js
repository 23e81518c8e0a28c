// Sample dates and times are Kenyan.
process.env.TZ = 'Africa/Nairobi';

/**
 * Compiles the code as for phones, with the React Compiler, so that tests render as often as phones
 * do.
 */
module.exports = {
  preset: 'jest-expo',
  // Also lets tests run from a subfolder.
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/$1' },
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/dist/', '/android/'],
  // Only ends tests that hang. On a new, busy machine, the first tests also wait until all modules
  // are compiled.
  testTimeout: 1_800_000,
  dependencyExtractor: './scripts/jest-dependencies.js',
  globalSetup: './scripts/jest-folder.js',
  setupFilesAfterEnv: ['./scripts/jest-setup.ts'],
  transform: {
    '\\.[jt]sx?$': [
      'babel-jest',
      {
        // Jest itself doesn't support `import()`.
        plugins: ['@babel/plugin-transform-dynamic-import'],
        caller: {
          name: 'metro',
          bundler: 'metro',
          platform: 'android',
          engine: 'hermes',
          supportsReactCompiler: true,
        },
      },
    ],
  },
};
