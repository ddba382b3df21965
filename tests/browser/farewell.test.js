const assert = require('node:assert');
const test = require('node:test');
const {Game} = require('./game.js');

const KeptFiles = `(async () => {
  const names = [];
  for await (const name of (await navigator.storage.getDirectory()).keys()) names.push(name);
  return [...names, ...Object.keys(localStorage)];
})()`;

test('who deletes his account leaves nothing behind, and can begin anew', {timeout: 480e3}, async t => {
  const game = await Game.start(t, {profile: 'starter'});
  const {page} = game;
  await game.play('tap settingsButton', 'tap deleteAccountButton', 'tap DeleteAccountPanel/confirmButton 8');
  await game.finish();  // a game with a robot never ends by itself
  await page.until(`document.querySelector('main:not([hidden]) h1')?.textContent === 'Your account is deleted'`);
  assert(!(await page.run(KeptFiles)).includes('saves'));
  await page.run(`document.querySelector('nav button').click()`);
  await page.until(`document.querySelector('main')?.hidden`);
});
