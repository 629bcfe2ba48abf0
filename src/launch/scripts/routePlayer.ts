// biome-ignore-all lint: ES5 apart from the types, like the router
import { chooseAddress, type RouterSettings } from './router.ts';

interface RouterWindow {
  routerSettings: RouterSettings;
  html5Supported: boolean;
  showWarning?: boolean;
  routePlayer(): void;
  displayWarning(): void;
}

var page = window as unknown as RouterWindow;

page.routePlayer = function routePlayer() {
  var query = location.search.slice(1);
  var address = chooseAddress(page.routerSettings, query, page.html5Supported);
  // Replaced, so that the browser's Back button does not return to this page.
  if (address) location.replace(address);
  else page.showWarning = true;
};

page.displayWarning = function displayWarning() {
  var panel = document.getElementById('nosupport');
  if (panel && page.showWarning) panel.style.visibility = 'visible';
};
