/** The permissions that a collaborator can have. In a list, "all" stands for every one of them. */
export type CollaboratorPermission =
  | 'community-details'
  | 'community-channels'
  | 'community-competitions'
  | 'community-moderators'
  | 'community-blocks'
  | 'community-activity'
  | 'community-features'
  | 'community-posts'
  | 'community-comments'
  | 'comments'
  | 'devlogs';

export interface PermissionCheck {
  required?: readonly CollaboratorPermission[];
  /** One of them is enough. */
  any?: boolean;
}

/** Tells what the holder of a community's, a game's or a collaborator's permissions may do. */
export function hasPermissions(
  { perms }: { perms: readonly string[] },
  { required = [], any = false }: PermissionCheck = {},
): boolean {
  if (perms.length === 0) return false;
  if (required.length === 0 || perms.includes('all')) return true;
  const granted = (kind: CollaboratorPermission) => perms.includes(kind);
  return any ? required.some(granted) : required.every(granted);
}
