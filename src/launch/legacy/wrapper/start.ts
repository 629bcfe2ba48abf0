/** What happens as the wrapper loads, once all of it is there. */

/** Told by the glue to the LMS. */
var g_bLMSPresent = false;

// The glues run right after this script, before anything else on the page.
if (g_bLMS) WriteScript('lms/lms.js');
if (g_bZelSupport) WriteScript(`${g_strContentFolder}/ZelComm.js`);

window.onresize = RepositionDivs;

function WriteScript(strPath: string): void {
  document.write(`<script src="${encodeURI(strPath)}"></script>`);
}
