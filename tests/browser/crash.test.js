const assert = require('node:assert');
const {execFileSync} = require('node:child_process');
const path = require('node:path');
const test = require('node:test');
const {Game, Site} = require('./game.js');

test('what a player copies when the game has stopped names the function', {timeout: 240e3}, async t => {
  const {page} = await Game.start(t, {robot: false});
  await page.until(`document.querySelector('main')?.hidden`);
  const Nowhere = 0x7fffffff;
  await page.runInGame(`guard(() => program._PressKey(${Nowhere}, true))`);
  await page.until(`document.querySelector('h1').textContent === 'The game has stopped'`);
  await page.send('Browser.grantPermissions', {permissions: ['clipboardReadWrite', 'clipboardSanitizedWrite']});
  await page.run(`[...document.querySelectorAll('nav button')].find(each => each.textContent === 'Copy report').click()`);
  await page.until(`document.querySelector('output').className === 'shown'`);
  const report = await page.run('navigator.clipboard.readText()');
  const told = execFileSync('node', [path.join(__dirname, '../../browser/site/trace.js'), path.join(Site, '../symbols')],
                            {input: report, encoding: 'utf8'});
  assert.match(told, /:PressKey:0x/);
});
