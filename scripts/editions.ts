export const editions = { Americas: 'vka_local', Europe: 'vke_local', India: 'merak_local' };

export function printAddresses(origin: string): void {
  const lines = Object.entries(editions).map(([name, env]) => `  ${name.padEnd(10)}${origin}/?env=${env}`);
  console.log(`\nThe app runs, one address for each edition. Ctrl+C ends it.\n\n${lines.join('\n')}\n`);
}
