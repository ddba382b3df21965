// What the game's worker runs first where its browser leads nobody into it (driven.js): its ways to the test, which is
// at `self.outside`.
(() => {
  self.askTest = (act, values = {}, bytes = null) => {
    const request = new XMLHttpRequest();
    request.open('POST', `${outside}${act}?${new URLSearchParams(values)}`, false);
    request.responseType = 'arraybuffer';
    request.send(bytes);
    if (request.status !== 200) throw new DOMException(`${act} ${values.place}`, 'NotFoundError');
    return new Uint8Array(request.response);
  };

  // The game doesn't wait for these: while a page is left, Firefox sends nothing for its workers.
  let told = Promise.resolve();
  for (const level of ['log', 'warn', 'error']) {
    console[level] = (...words) => {
      const body = words.map(word => word?.stack || word).join(' ');
      told = told.then(() => fetch(`${outside}note?level=${level}`, {method: 'POST', body})).catch(() => {});
    };
  }

  const orders = new BroadcastChannel('orders');
  orders.onmessage = async ({data}) => {
    const answer = await Promise.resolve(data).then(eval).then(value => ({value}), error => ({failure: String(error)}));
    orders.postMessage(answer);
  };
  askTest('begin');
})();
