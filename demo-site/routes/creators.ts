/*
 * Lets a creator read the support they have received and thank the supporters, singly or all at
 * once with a saved template. The handlers share the world's support, thanksTemplates and
 * thankedOn maps. A thank-you is stored on the support record itself and then told to the
 * supporter, so a later listing reads it from the same record. Sending to everybody opens a short
 * window in which further sends and template changes are refused.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import { pageBefore } from '../site/paging.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { tell } from '../site/tell.ts';
import { readDocument } from '../world/documents.ts';
import { type Support, supportJson, type Thanks, thanksJson } from '../world/supporters.ts';
import { DAY, SECOND } from '../world/times.ts';

const dash = '/web/dash/creators/supporters';
const REPLY_LIMIT = 7 * DAY;

/** Messages to everybody go out one after the other; it takes this long. */
const SENDING = 8 * SECOND;

/**
 * A creator who has never sent to everybody counts as having done so at time 0, which is long past
 * and gives false.
 */
const isSending = ({ world, me, now }: ApiCall): boolean =>
  now - (world.thankedOn.get(me.id) ?? 0) < SENDING;

/**
 * Spreading the values makes a new array, so sorting it leaves the order of the stored map alone.
 */
const supportOf = ({ world, me }: ApiCall): Support[] =>
  [...world.support.values()]
    .filter(({ creator_id }) => creator_id === me.id)
    .sort((a, b) => b.added_on - a.added_on);

/**
 * The strict comparison mirrors the >= in sendOne: support that is exactly seven days old is too
 * late in both.
 */
const unthanked = (call: ApiCall): Support[] =>
  supportOf(call).filter(({ thanks, added_on }) => !thanks && call.now - added_on < REPLY_LIMIT);

function say(call: ApiCall, support: Support, content: Thanks['content']) {
  const { world, me, now } = call;
  const to_user_id = support.user_id;
  // Set before tell, because the model function below reads this same record and has to find the
  // new message on it. An earlier thank-you is overwritten.
  support.thanks = { id: world.newId(), from_user_id: me.id, to_user_id, sent_on: now, content };
  tell(call, {
    user_id: to_user_id,
    type: 'supporter-message',
    added_on: now,
    from: { resource: 'User', id: me.id },
    to: { resource: 'User', id: to_user_id },
    action: {
      resource: 'SupporterAction',
      id: support.id,
      model: (viewer) => supportJson(world, support, viewer),
    },
  });
}

function sendOne(call: ApiCall): JsonMap {
  const support = call.world.support.get(call.id());
  // A missing record gives undefined here, so an unknown id and somebody else's support both end
  // in the same 404.
  if (support?.creator_id !== call.me.id) throw new SiteError(404);
  const errors = {
    expired: call.now - support.added_on >= REPLY_LIMIT,
    sending: isSending(call),
  };
  if (errors.expired || errors.sending) return { success: false, errors };
  say(call, support, readDocument(call.body.message_content));
  return { success: true, message: thanksJson(call.world, support.thanks, call.me) };
}

function sendAll(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  const template = world.thanksTemplates.get(me.id);
  if (isSending(call)) return { success: false, errors: { sending: true } };
  if (!template) return { success: false };
  // Marked only after the isSending check above, which would otherwise see this very send and
  // refuse it. The loop writes all messages within this call; the window only limits what may
  // follow.
  world.thankedOn.set(me.id, now);
  for (const support of unthanked(call)) say(call, support, template.content);
  return { success: true };
}

function saveTemplate(call: ApiCall): JsonMap {
  const { world, me, now } = call;
  if (isSending(call)) return { success: false, errors: { sending: true } };
  const content = readDocument(call.body.message_content);
  // Saving again keeps the id of the first template, so a creator has one template whose content
  // changes.
  const id = world.thanksTemplates.get(me.id)?.id ?? world.newId();
  const template = { id, from_user_id: me.id, to_user_id: null, sent_on: now, content };
  world.thanksTemplates.set(me.id, template);
  return { success: true, message: thanksJson(world, template, me) };
}

export const creatorRoutes: Routes = {
  '/mobile/dash/creators/supporters': (call) => {
    const { world, me } = call;
    const fields = askedFields(call, {
      actions: (wanted) =>
        pageBefore(supportOf(call), ({ added_on }) => added_on, wanted).map((row) =>
          supportJson(world, row, me),
        ),
      templateMessage: () => thanksJson(world, world.thanksTemplates.get(me.id) ?? null, me),
      // Sent in seconds: seven days become 604800.
      replyTimeLimit: () => REPLY_LIMIT / SECOND,
      isSending: () => isSending(call),
      canSendAll: () => unthanked(call).length > 0,
    });
    return { success: true, ...fields };
  },
  [`GET ${dash}/save-template`]: () => ({
    success: true,
    lengthLimit: 1000,
    contentCapabilities: ['text-bold', 'text-italics', 'text-link', 'emoji', 'mention', 'gif'],
  }),
  [`POST ${dash}/save-template`]: saveTemplate,
  [`POST ${dash}/send-message/:id`]: sendOne,
  [`POST ${dash}/send_all`]: sendAll,
};
