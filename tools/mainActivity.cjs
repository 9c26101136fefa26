const { CodeGenerator, withMainActivity } = require('expo/config-plugins');

/**
 * When the user has changed the font size, or returns after the process has ended, Android creates
 * the activity again with the link that had opened it. Without this, that link would ask again for
 * a payment that may already have been made.
 */
module.exports = (config) =>
  withMainActivity(config, (result) => {
    const { modResults } = result;
    modResults.contents = CodeGenerator.mergeContents({
      src: modResults.contents,
      newSrc: '    if (savedInstanceState != null) intent.data = null',
      anchor: /super\.onCreate\(/,
      offset: 0,
      tag: 'old-link',
      comment: '//',
    }).contents;
    return result;
  });
