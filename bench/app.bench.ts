import { build } from 'esbuild';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { entrar } from '../e2e/entrar';
import { iniciarBackend } from '../backend/servidor';
import { findChromium } from '../scripts/chromium.mjs';
import type { Seed } from './seed';

async function main() {
  const backend = await iniciarBackend({ app: process.env['APP_BUILD'] ?? 'dist/web' });
  const browser = await chromium.launch({ executablePath: findChromium() });
  const phone = await browser.newContext({
    viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, hasTouch: true, isMobile: true,
    locale: 'pt-BR', timezoneId: 'America/Sao_Paulo', baseURL: backend.endereco,
  });
  const { outputFiles } = await build({
    entryPoints: ['bench/seed.ts'], bundle: true, write: false, format: 'iife',
    resolveExtensions: ['.web.ts', '.ts', '.js'], define: { __DEV__: 'false' }, mainFields: ['module', 'main'],
  });
  const seedScript = outputFiles[0]!.text;
  await phone.route('**/seed', (r) => r.fulfill({ contentType: 'text/html', body: '<!doctype html><title>seed</title>' }));
  const page = await phone.newPage();
  page.on('pageerror', (e) => console.log('pageerror', e));
  page.on('console', (m) => process.env['LOG'] && console.log(m.text()));
  page.on('crash', () => console.log('CRASH'));
  await page.goto('/');
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  const seed = async (s: Seed) => {
    await page.goto('/seed');
    await page.addScriptTag({ content: seedScript });
    const t = performance.now();
    await page.evaluate((s) => (globalThis as any).fillBoxes(s), s);
    console.log('seeded', s, (performance.now() - t).toFixed(0));
  };
  await phone.addInitScript('globalThis.__name = (f) => f');
  await phone.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { get: () => false });
    const w = globalThis as any;
    w.longas = [];
    new PerformanceObserver((l) => { for (const e of l.getEntries()) w.longas.push([Math.round(e.startTime), Math.round(e.duration)]); }).observe({ type: 'longtask', buffered: true });
    w.aparece = (texto: string) => new Promise<number>((ok) => {
      const ver = () => document.body?.textContent?.includes(texto) ? requestAnimationFrame(() => ok(performance.now())) : requestAnimationFrame(ver);
      ver();
    });
  });
  await phone.route('**/api/**', (r) => r.abort());
  const start = async (texto: string) => {
    const cdp = process.env['PROF'] ? await phone.newCDPSession(page) : undefined;
    if (cdp) { await cdp.send('Profiler.enable'); await cdp.send('Profiler.start');
      await page.goto('/', { waitUntil: 'commit' });
      await Promise.race([new Promise((r) => setTimeout(r, Number(process.env['PROF']))), page.evaluate((t) => (globalThis as any).aparece(t), texto).then((q) => console.log('at', q))]);
      const { profile } = await cdp.send('Profiler.stop');
      (await import('node:fs')).writeFileSync('/tmp/sp/prof.json', JSON.stringify(profile)); process.exit(0); }
    await page.goto('/', { waitUntil: 'commit' });
    const quando = await Promise.race([page.evaluate((t) => (globalThis as any).aparece(t), texto), new Promise((r) => setTimeout(r, 25000, -1))]);
    if (quando === -1) { await page.screenshot({ path: '/tmp/sp/stuck.png' }); console.log('stuck'); process.exit(1); }
    await page.waitForTimeout(1500);
    const nav = await page.evaluate(() => ({ fcp: performance.getEntriesByName('first-contentful-paint')[0]?.startTime, longas: (globalThis as any).longas, res: performance.getEntriesByType('resource').map((e: any) => [e.name.split('/').pop().slice(0, 40), Math.round(e.startTime), Math.round(e.responseEnd)]) }));
    return { quando: Math.round(quando as number), ...nav };
  };
  const which = process.argv[2] ?? 'cd';
  if (which.includes('c')) {
    await seed({ plans: 1000, expensesOfEach: 4, events: 4000 });
    for (let i = 0; i < 3; i++) { const r = await start('da visita 1'); console.log('start', JSON.stringify(r)); }
    await page.screenshot({ path: '/tmp/sp/home.png' });
  }
  if (which.includes('d')) {
    await seed({ plans: 2000, expensesOfEach: 30, events: 4000 });
    for (let i = 0; i < 2; i++) {
    const r = await start('da visita 1'); console.log('start', JSON.stringify(r));
    await page.evaluate(() => { (globalThis as any).longas.length = 0; });
    const open = await page.evaluate(async () => {
      const t = performance.now();
      ([...document.querySelectorAll('[role=tab]')].find((e) => e.textContent?.includes('Planos')) as HTMLElement).click();
      return [t, await (globalThis as any).aparece('Visita 3 a clientes') - t, (globalThis as any).longas];
    });
    console.log('open list', JSON.stringify(open));
    await page.waitForTimeout(1000);
    await page.screenshot({ path: '/tmp/sp/list.png' });
    const scroll = await page.evaluate(async () => {
      (globalThis as any).longas.length = 0;
      const card = [...document.querySelectorAll('[role=button]')].find((e) => e.textContent?.includes('Visita 3 a')) as HTMLElement;
      let s: HTMLElement | null = card;
      while (s && !(s.scrollHeight > s.clientHeight + 10 && /auto|scroll/.test(getComputedStyle(s).overflowY))) s = s.parentElement;
      const gaps: number[] = []; let blanks = 0, n = 0;
      let last = await new Promise<number>(requestAnimationFrame);
      for (let i = 0; i < 300; i++) {
        s!.scrollTop += 100;
        const now = await new Promise<number>(requestAnimationFrame);
        gaps.push(now - last); last = now;
        for (let y = 250; y < 800; y += 50) {
          n++;
          const filled = [y, y + 12].some((yy) => document.elementFromPoint(195, yy)?.closest('[role=button]'));
          if (!filled) blanks++;
        }
      }
      gaps.sort((a, b) => b - a);
      return { top: s!.scrollTop, max: gaps.slice(0, 5), med: gaps[150], blanks, n, longas: (globalThis as any).longas };
    });
    console.log('scroll', JSON.stringify(scroll));
    await page.screenshot({ path: '/tmp/sp/list2.png' });
    const cdp = process.env['PROFP'] ? await phone.newCDPSession(page) : undefined;
    if (cdp) { await cdp.send('Profiler.enable'); await cdp.send('Profiler.start'); }
    const plan = await page.evaluate(async () => {
      (globalThis as any).longas.length = 0;
      const card = [...document.querySelectorAll('[role=button]')].filter((e) => /Visita \d+ a/.test(e.textContent ?? ''))[3] as HTMLElement;
      const n = /Visita (\d+) a/.exec(card.textContent ?? '')![1];
      const t = performance.now();
      card.click();
      return [n, await (globalThis as any).aparece(`#${n} - Visita`) - t, await (globalThis as any).aparece(`Resumo`) - t, (globalThis as any).longas];
    });
    if (cdp) (await import('node:fs')).writeFileSync('/tmp/sp/profp.json', JSON.stringify((await cdp.send('Profiler.stop')).profile));
    console.log('open plan', JSON.stringify(plan));
    await page.waitForTimeout(500);
    await page.screenshot({ path: '/tmp/sp/plan.png' });
    }
  }
  await browser.close();
  await backend.fechar();
}
void main().catch((e) => { console.error(e); process.exit(1); });
