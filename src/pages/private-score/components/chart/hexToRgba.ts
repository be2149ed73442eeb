/** '#2BD9A7' and 0.2 give 'rgba(43, 217, 167, 0.2)'. */
export function hexToRgba(color: string, alpha: number): string {
  // The slices begin after the '#', so the colour needs six digits.
  const channels = [1, 3, 5].map((start) => parseInt(color.slice(start, start + 2), 16))
  return `rgba(${channels.join(', ')}, ${alpha})`
}
