// How a build's files are fetched and checked. Failures are errors; `isMissing` says that the server lacks it.
const PatienceWithServer = 15000;  // milliseconds

async function request(name, options) {
  const answer = await fetch(name, options);
  if (!answer.ok) throw Object.assign(new Error(`${name}: ${answer.status}`), {isMissing: answer.status === 404});
  return answer;
}

// Fills the bytes. A server that says nothing more counts as lost.
async function receive(name, bytes, controller, onBytes) {
  const answer = await request(name, {signal: controller.signal}), reader = answer.body.getReader();
  for (let at = 0;;) {
    const silence = setTimeout(() => controller.abort(), PatienceWithServer);
    const {done, value} = await reader.read().finally(() => clearTimeout(silence));
    if (done && at === bytes.length) return;
    if (done || at + value.length > bytes.length) throw new Error(`${name} has another size`);
    bytes.set(value, at);
    at += value.length;
    onBytes(at);
  }
}

const inHex = bytes => Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('');

// Without https a page is given no hashes. Each asset has a checksum of its own, too.
async function check(hash, bytes) {
  if (!self.crypto || !crypto.subtle) return;
  const sum = new Uint8Array(await crypto.subtle.digest('SHA-256', bytes)).subarray(0, hash.length / 2);
  if (inHex(sum) !== hash) throw new Error(`what should be ${hash} is damaged`);
}
