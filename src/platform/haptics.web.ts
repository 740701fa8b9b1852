export function vibrate(): void {
  navigator.vibrate?.(10);
}
