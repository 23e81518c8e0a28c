/** Compiled as for the phone, React Compiler included: what redraws there redraws here. */
module.exports = {
  preset: 'jest-expo',
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/dist/', '/android/'],
  // Only what hangs ends by it: on a fresh, busy machine the first tests also wait for every module to
  // be compiled.
  testTimeout: 300_000,
  dependencyExtractor: './scripts/jest-dependencies.js',
  globalSetup: './scripts/jest-folder.js',
  setupFilesAfterEnv: ['./scripts/jest-setup.ts'],
  transform: {
    '\\.[jt]sx?$': [
      'babel-jest',
      {
        // Jest has no way of its own to load a module later.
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
