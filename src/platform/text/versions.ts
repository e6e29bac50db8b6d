import coerce from 'semver/functions/coerce';
import gte from 'semver/functions/gte';
import lt from 'semver/functions/lt';
import valid from 'semver/functions/valid';

/** `lt` and `gte` throw if a text is not a version. */
export const versions = { coerce, valid, lt, gte };
