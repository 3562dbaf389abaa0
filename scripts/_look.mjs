import { chromium } from 'playwright-core';
const [,, user='ana', senha='1234Ab', ...steps] = process.argv;
const b=await chromium.launch({executablePath:'/usr/bin/chromium',args:['--no-sandbox']});
const c=await b.newContext({viewport:{width:390,height:844},deviceScaleFactor:2,hasTouch:true,isMobile:true,locale:'pt-BR',timezoneId:'America/Sao_Paulo'});
const p=await c.newPage(); p.setDefaultTimeout(8000);
p.on('console',m=>{ if(['error','warning'].includes(m.type())) console.log('C',m.text().slice(0,300))});
p.on('pageerror',e=>console.log('E',String(e).slice(0,300)));
await p.goto('http://localhost:8097/');
let n=0; const shot=async(nome)=>{await p.screenshot({path:`/tmp/look/${nome??n++}.png`})};
await p.getByLabel('Senha',{exact:true}).waitFor();
await p.waitForTimeout(800); await shot('login');
await p.getByLabel('Usuário').first().fill(user); await p.getByLabel('Senha',{exact:true}).fill(senha);
await p.getByRole('button',{name:'Login',exact:true}).click();
await p.waitForTimeout(3500); await shot('home');
for (const s of steps){ const [tipo,...r]=s.split('='); const v=r.join('=');
 try{
 if(tipo==='click') await p.getByText(v,{exact:true}).first().click();
 if(tipo==='label') await p.getByLabel(v).first().click();
 if(tipo==='wait') await p.waitForTimeout(+v);
 if(tipo==='shot') await shot(v);
 if(tipo==='scroll') {await p.mouse.move(195,500); await p.mouse.wheel(0,+v);}
 if(tipo==='offline') await c.setOffline(v==='1');
 }catch(e){console.log('STEP',s,String(e).slice(0,200)); await shot('fail');}
}
await b.close();
