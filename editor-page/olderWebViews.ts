// What this page needs of a browser since Chromium 74: phones that get no updates write with theirs.
function standIn(place: object, name: string, value: unknown): void {
  if (!(name in place)) Object.defineProperty(place, name, { value });
}

standIn(Array.prototype, 'at', function (this: unknown[], index: number) {
  return this[index < 0 ? this.length + index : index];
});
standIn(String.prototype, 'replaceAll', function (this: string, old: string, text: string) {
  return this.split(old).join(text);
});
standIn(Object, 'hasOwn', (thing: object, name: string) =>
  Boolean(Object.getOwnPropertyDescriptor(thing, name)),
);
standIn(Element.prototype, 'replaceChildren', function (this: Element, ...nodes: Node[]) {
  this.textContent = '';
  this.append(...nodes);
});
