/** A deep copy without Vue's proxies. What was shared, or contains itself, stays so in the copy. */
export { copy as deepClone } from 'fast-copy'
