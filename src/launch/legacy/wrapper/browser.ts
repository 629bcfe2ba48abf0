/**
 * Which browser this is. The host page and the authors' scripts ask for it too. No browser that runs
 * these scripts is Internet Explorer any more.
 */
var isChrome = /chrome/i.test(navigator.userAgent);
var FF = /firefox/i.test(navigator.userAgent);
var Safari3 = /Version\/3[.\d]* Safari/.test(navigator.userAgent);
var IE = 'ActiveXObject' in window;
var IE6 = IE && !('XMLHttpRequest' in window);
