export type NativeModule = Record<string, unknown>;

/**
 * Creates a simulated native module. `members` contains only the members whose results matter in the tests.
 * `createMissingMember` creates every other member when the app reads it for the first time.
 */
export function createModule(
  members: NativeModule,
  createMissingMember: (memberName: string) => unknown,
): NativeModule {
  return new Proxy(members, {
    get(module, memberName) {
      if (typeof memberName === 'symbol' || memberName in module || memberName === 'then' || memberName === 'toJSON') {
        return Reflect.get(module, memberName);
      }
      module[memberName] = createMissingMember(memberName);
      return module[memberName];
    },
  });
}
