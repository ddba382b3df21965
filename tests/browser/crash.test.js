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

test('where there is no memory left the game ends, and goes on after a new start', {timeout: 240e3}, async t => {
  const game = await Game.start(t, {robot: false});
  const {page} = game;
  page.beforeWorkers = `{
    const usual = WebAssembly.instantiate;
    WebAssembly.instantiate = async (...values) => self.made = await usual(...values);
  }`;
  await page.go(game.address);
  await page.until(`document.querySelector('main')?.hidden`);
  await page.runInGame(`WebAssembly.Memory.prototype.grow = () => { throw new RangeError(); };
    setTimeout(guard, 0, () => { while (made.exports.malloc(1 << 20)) continue; })`);
  await page.until(`document.querySelector('h1').textContent === 'This device has too little memory'`);
  await page.run(`document.querySelector('nav button').click()`);
  await page.until(`document.querySelector('main')?.hidden`);
});
