/*
 * Checks what an address adds to the metrics event: `cid=a=b` splits into three parts and
 * `browser` into one, so both drop out.
 */
import { expect, it } from 'vitest';
import { eventOfAddress } from './eventOfAddress.ts';

it('takes known properties from an address, as they are written there', () => {
  expect(eventOfAddress('os=Windows%2010&timeToLoad=3&cid=a=b&browser&aid=author')).toEqual({
    event: 'player_course_load',
    properties: { os: 'Windows%2010' },
    aid: 'author',
  });
});
