import { chromium } from 'playwright-core';
import { readFileSync } from 'node:fs';
const [,, out, ...files]=process.argv;
const b=await chromium.launch({executablePath:'/usr/bin/chromium',args:['--no-sandbox']});
const p=await b.newPage({viewport:{width:400*files.length,height:844}});
await p.setContent(`<body style="margin:0;display:flex;gap:10px;background:#c33">${files.map(f=>`<img style="width:390px;height:844px" src="data:image/png;base64,${readFileSync(`/tmp/look/${f}.png`).toString('base64')}">`).join('')}`);
await p.screenshot({path:`/tmp/look/${out}.png`}); await b.close();
