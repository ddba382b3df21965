// What firefox.js and webkit.js have in common. Both take orders as WebDriver names them, and lead nobody into a
// worker: so the game's begins with inside.js, which leads from there to the test.
const fs = require('fs');
const path = require('path');
const {spawn} = require('child_process');
const {listen} = require('./game.js');
const {Steps} = require('./steps.js');

const LeadInside = `<script>
  const Usual = Worker;
  Worker = function(address) { return new Usual(String(address).replace('worker.js', 'inside.js')); };
</script>`;
const Keys = {Enter: '\uE007', Escape: '\uE00C', Backspace: '\uE003', Space: ' ',
              Left: '\uE012', Up: '\uE013', Right: '\uE014', Down: '\uE015'};

const readBeside = name => fs.readFileSync(path.join(__dirname, name), 'utf8');

const findPort = async () => {
  const server = await listen(), {port} = server.address();
  return new Promise(done => server.close(() => done(port)));
};

class DrivenBrowser {
  // It wants a screen, though nobody looks, and is to call no helpers of a desktop, which would outlive it. Whenever
  // this end of the pipe closes, the whole group ends.
  run(command, env, size = [1280, 800]) {
    const programs = `{ Xvfb -displayfd 1 -screen 0 ${size.join('x')}x24 -nolisten tcp | {
      read -r screen; DISPLAY=:$screen exec ${command}; }; } & cat; kill -KILL 0`;
    const all = {...process.env, DBUS_SESSION_BUS_ADDRESS: 'disabled:', ...env};
    this.process = spawn('sh', ['-c', programs], {detached: true, stdio: ['pipe', 'ignore', 'ignore'], env: all});
    this.ended = new Promise(done => this.process.on('exit', done));
  }

  async kill() {
    this.process.stdin.end();
    await this.ended;
    this.outside?.close();
  }
}

class DrivenPage extends Steps {
  constructor(browser) {
    super();
    this.browser = browser;
  }

  // `acts` are what a script of the engine's own, which the worker runs next, may ask for.
  async leadInside(acts = {}, own = null) {
    this.acts = acts;
    this.browser.outside = await listen((request, answer) => this.hear(request, answer));
    this.inside = [`self.outside = 'http://127.0.0.1:${this.browser.outside.address().port}/';`, readBeside('inside.js')];
    if (own) this.inside.push(readBeside(own));
  }

  async readSite(file) {
    if (file.endsWith('/inside.js')) return [...this.inside, this.beforeWorkers, `importScripts('worker.js')`].join('\n');
    const content = await super.readSite(file);
    return file.endsWith('/index.html') ? String(content).replace('<canvas', `${LeadInside}$&`) : content;
  }

  // What the game's worker says and asks.
  async hear(request, answer) {
    const {pathname, searchParams} = new URL(request.url, this.browser.address), parts = [];
    const act = pathname.slice(1), values = Object.fromEntries(searchParams);
    for await (const part of request) parts.push(part);
    const bytes = Buffer.concat(parts);
    answer.setHeader('Access-Control-Allow-Origin', '*');
    try {
      if (act === 'begin') this.hasGame = true;
      else if (act === 'note') this.note(values.level, String(bytes));
      else answer.write(this.acts[act](values, bytes) || '');
      answer.end();
    } catch (error) {
      answer.writeHead(404).end(String(error));
    }
  }

  async runInGame(expression) {
    const {value, failure} = await this.execute(`
      const [order, done] = arguments, orders = new BroadcastChannel('orders');
      orders.onmessage = ({data}) => {
        orders.close();
        done(data);
      };
      orders.postMessage(order);`, expression);
    if (failure) throw new Error(`${expression}: ${failure}`);
    return value;
  }

  press(name) { return this.useKeys({type: 'keyDown', value: Keys[name] ?? String(name).toLowerCase()}); }
  release(name) { return this.useKeys({type: 'keyUp', value: Keys[name] ?? String(name).toLowerCase()}); }
  type(text) {
    return this.useKeys(...[...text].flatMap(value => [{type: 'keyDown', value}, {type: 'keyUp', value}]));
  }
  useKeys(...actions) { return this.act({type: 'key', id: 'keyboard', actions}); }
}

module.exports = {DrivenBrowser, DrivenPage, findPort};
