import { scriptValue } from './html.ts';

/**
 * The hidden page that sends usage metrics to the service at this origin, or nowhere without one.
 * `sendMetrics` and `sayLoaded` are its scripts, compiled.
 */
export const analyticsFrame = (
  metricsService: string,
  sendMetrics: string,
  sayLoaded: string,
): string => `<!DOCTYPE html>
<html lang="en-US">
<head>
<meta charset="utf-8">
<meta name="referrer" content="origin">
<title>Usage metrics</title>
<script>
var metricsService = ${scriptValue(metricsService)};
${sendMetrics}
</script>
</head>
<body></body>
<script>${sayLoaded}</script>
</html>
`;
