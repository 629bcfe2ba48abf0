import { dataVersioner } from './dataVersioner.ts';
import { featuresHelper } from './featuresHelper.ts';

// The start-up imports this before anything else: modules that read the theme or ask for a
// feature as they load must find these settled.
dataVersioner.init();
featuresHelper.initialize();
