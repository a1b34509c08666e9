/*
 * Drives the form component in a real browser against a recorded server. A helper builds
 * templates, another answers by path and gives back what was submitted, so each test can compare
 * the data and the captcha token that were sent. The cases cover prefilled values, repeated
 * clicks, refusals, missing answers, large files, the security check, and changes of customer.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { FormField, FormTemplate } from '../../core/rest/answers/form-answers';
import { type Answer, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { settings } from '../../shared/settings';
import { FormComponent } from './form.component';

/**
 * The overrides are spread last, so a test can switch the security check back on, which is off by
 * default here.
 */
const form = (fields: FormField[], more: Partial<FormTemplate> = {}): FormTemplate => ({
  id: 7,
  title: 'Write to us',
  allow_no_captcha_submission: true,
  template: { fields },
  ...more,
});

const submit = page.getByRole('button', { name: 'Submit' });
const TEXT: FormField = { id: 'text', type: 'text', label: 'Text' };

/** A server with this form, and with an answer to whoever sends it. Gives what was sent, and with which token. */
function serve(
  template: FormTemplate,
  customer?: object,
  answer: () => Answer | Promise<Answer> = () => success({ id: 31 }),
) {
  // Any path other than the two of the form counts as the question who is signed in, and without a
  // customer it is refused.
  const requests = recordRequests(({ path }) => {
    if (path.endsWith('template.json')) return success(template);
    if (path.endsWith('submission.json')) return answer();
    return customer ? success(customer) : refusal('Nobody is signed in');
  });
  // Filters when called, not when created, so a test can ask again after each submission. The path
  // holds the id 7, so forms shown under another id would not be counted.
  return () =>
    requests
      .filter(({ path }) => path === 'forms/7/submission.json')
      .map(({ body }) => [body!['data'], body!['qz_captcha_token']]);
}

it('comes also to a page that learns its store later', async () => {
  // The form starts without a store and has to load once openPage supplies one.
  window.qzGlobalConfig = {};
  serve(form([TEXT]));
  const { settled } = show(FormComponent, { formId: 7 });
  await settled();
  openPage();
  await expect.element(page.getByLabelText('Text')).toBeVisible();
});

it('fills in what the account and the link know, but never agrees for anybody', async () => {
  // Each parameter tries one rule: the email of the link wins over the account's, 12abc becomes
  // the number 12, Beer is not among the options, and 31 February is no date. The terms and the
  // news stay unticked although the link names them.
  openPage({}, '/forms?terms=true&email=ann%40a.test&count=12abc&wine=Beer&news=All&constructor=mark&day=2026-02-31');
  const customer = {
    id: 1,
    name: 'Ann',
    email: 'old@a.test',
    date_of_birth: '1980-02-01T00:00:00Z',
    client_token: 'secret',
  };
  // The field asking for client_token must stay empty, as that value is not for forms. The id
  // constructor is also a property that plain objects inherit, so a careless lookup by id would
  // find a function instead of an answer.
  const sent = serve(
    form([
      { id: 'terms', type: 'acceptance', label: 'I agree' },
      { id: 'news', type: 'checkbox', group_options: ['All'] },
      { id: 'email', type: 'email', customer_populate_attr: 'email' },
      { id: 'count', type: 'number' },
      { id: 'wine', type: 'select', group_options: ['Red'] },
      { id: 'day', type: 'date' },
      { id: 'born', type: 'date', customer_populate_attr: 'date_of_birth', is_date_of_birth: true },
      { id: 'name', type: 'text', customer_populate_attr: 'name' },
      { id: 'token', type: 'text', customer_populate_attr: 'client_token' },
      { id: 'constructor', type: 'text', has_condition: true, condition_type: 'show_if', list_operator: 'or' },
    ]),
    customer,
  );
  show(FormComponent, { formId: 7 });
  await submit.click();
  await expect.element(page.getByText('Submission #31')).toBeVisible();
  // The birthday loses its time and stays on the same day, whatever the time zone of the browser.
  expect(sent()[0]![0]).toEqual({
    ...{ terms: '', news: [], email: 'ann@a.test', count: 12, wine: '', day: '', born: '1980-02-01', name: 'Ann' },
    ...{ token: '', constructor: 'mark' },
  });
});

it('sends once for two quick clicks, and keeps everything when the server says no', async () => {
  openPage();
  let answer: Answer = refusal('We are full');
  let answerNow: () => void = () => undefined;
  // The promise runs its function at once, so answerNow is already the real resolver when the test
  // calls it.
  const waits = new Promise<void>((done) => (answerNow = done));
  const sent = serve(form([{ id: 'menu', type: 'upload_file', label: 'Menu' }, TEXT]), undefined, async () => {
    await waits;
    // Read after the wait and again for each submission, so the later assignment turns the refusal
    // into a success.
    return answer;
  });
  show(FormComponent, { formId: 7 });
  await userEvent.fill(page.getByLabelText('Text'), 'Six bottles');
  await page.getByLabelText('Menu').upload(new File(['Soup'], 'menu.txt', { type: 'text/plain' }));
  const button = submit.element() as HTMLElement;
  // Two native clicks in the same turn come before the page can render anything in between, so a
  // disabled button alone would not stop the second one.
  button.click();
  button.click();
  await expect.element(page.getByText('Sending')).toBeVisible();
  answerNow();
  await expect.element(page.getByText('We are full')).toBeVisible();
  // One entry proves that the second click sent nothing. The file arrives as a data address,
  // U291cA== being "Soup" in base64, and the token is undefined without a security check.
  expect(sent()).toEqual([[{ menu: 'data:text/plain;base64,U291cA==', text: 'Six bottles' }, undefined]]);
  await expect.element(page.getByLabelText('Text')).toHaveValue('Six bottles');

  answer = success({ id: 32 });
  await submit.click();
  await expect.element(page.getByRole('heading', { name: 'THANK YOU!' })).toHaveFocus();
  await expect.element(page.getByText('We are full')).not.toBeInTheDocument();
  // The same content goes out again, file included, though nothing was filled in a second time.
  expect(sent()[1]).toEqual(sent()[0]);
  await page.getByRole('button', { name: 'Back to Form' }).click();
  await expect.element(page.getByLabelText('Text')).toHaveValue('');
});

it('says what is missing where browsers would not know, and says that a file is too large', async () => {
  openPage();
  // Browsers have no required rule for a group of checkboxes, so the component must check it. The
  // first id equals the name of a method on form elements, which a control of that name can hide.
  // The text block and the unknown type are required too, yet must not hold up the submission at
  // the end.
  const sent = serve(
    form([
      { id: 'reportValidity', type: 'checkbox', label: 'Topics', required: true, group_options: ['Wine', 'Beer'] },
      { id: 'plan', type: 'upload file', label: 'Plan' },
      { id: 'hint', type: 'text block', required: true },
      { id: 'odd', type: 'hologram', required: true },
    ]),
  );
  const { component } = show(FormComponent, { formId: 7 });
  await submit.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Please choose at least one');
  await expect.element(page.getByRole('checkbox', { name: 'Wine' })).toHaveFocus();
  expect([component.reportValidity(), component.submissionData]).toEqual([false, { isValid: false }]);

  await page.getByText('Beer').click();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  // One byte over the limit: 10 * 1024 * 1024 is 10485760.
  const large = new File([new Uint8Array(10 * 1024 * 1024 + 1)], 'plan.pdf');
  const plan = page.getByLabelText('Plan');
  // A file list can't be constructed directly, so a DataTransfer supplies it. Assigning it fires
  // no event, hence the change event sent by hand.
  const chosen = new DataTransfer();
  chosen.items.add(large);
  Object.assign(plan.element(), { files: chosen.files });
  plan.element().dispatchEvent(new Event('change', { bubbles: true }));
  await expect.element(page.getByRole('alert')).toHaveTextContent('larger than 10 MB');
  await submit.click();
  // By now the topics are answered, so the large file alone holds the form back.
  expect(sent()).toEqual([]);
  await plan.upload(new File(['x'], 'small.txt', { type: 'text/plain' }));
  await submit.click();
  await expect.element(page.getByText('Submission #31')).toBeVisible();
});

it('needs a security check where there is one, and a new one after each try', async () => {
  openPage();
  let pass: (token: string) => void = () => undefined;
  const reset = vi.fn();
  // Stands in for the captcha library: render keeps the callback through which a token reaches the
  // form, and reset is counted.
  window.turnstile = { render: (_: string, options) => (pass = options['callback'] as typeof pass), reset };
  // A script holding just a comment loads without the network and leaves the object above in
  // place.
  Object.assign(settings, { captchaScript: 'data:text/javascript,//' });
  const sent = serve(form([TEXT], { allow_no_captcha_submission: false }), undefined, () => refusal('No'));
  show(FormComponent, { formId: 7 });
  await expect.element(submit).toBeDisabled();
  await expect.element(page.getByText('Please pass the security check first.')).toBeVisible();
  // Until the widget is rendered, pass does nothing, so the poll calls it again until a token
  // arrives and the button opens.
  await expect.poll(() => (pass('token-1'), submit.element())).toBeEnabled();
  await submit.click();
  await expect.poll(() => reset.mock.calls.length).toBe(1);
  expect(sent()).toEqual([[{ text: '' }, 'token-1']]);
  // The refused try used up token-1, so the form has to wait for a new one.
  await expect.element(submit).toBeDisabled();
  await expect.element(page.getByText('No', { exact: true })).toBeVisible();

  Object.assign(settings, { captchaScript: '' });
  // Hands over the whole template instead of an id to load it by.
  show(FormComponent, { passedFormObject: form([TEXT], { title: 'Without a check' }) });
  await expect.element(submit.last()).toBeEnabled();
});

it('is for customers only where the store wants it so, from the moment somebody signs in', async () => {
  openPage();
  serve(form([TEXT], { requires_logged_in_customer: 1 }));
  show(FormComponent, { formId: 7 });
  await expect.element(page.getByRole('link', { name: 'Login / Create an Account' })).toBeVisible();
  // Signing in must bring up the fields by itself, without showing the component again.
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 1, name: 'Ann' }));
  await expect.element(page.getByLabelText('Text')).toBeVisible();
});

it('keeps nothing of a customer who has left', async () => {
  openPage();
  const name: FormField = { id: 'name', type: 'text', label: 'Name', customer_populate_attr: 'name' };
  serve(form([name, TEXT]), { id: 1, name: 'Ann' });
  show(FormComponent, { formId: 7 });
  await expect.element(page.getByLabelText('Name')).toHaveValue('Ann');
  await userEvent.fill(page.getByLabelText('Text'), 'My wishes');
  // A model without an id stands for nobody signed in. Both the prefilled name and the typed text
  // have to go, as either may belong to the one who left.
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel());
  await expect.element(page.getByLabelText('Name')).toHaveValue('');
  await expect.element(page.getByLabelText('Text')).toHaveValue('');
});

it('offers another try when the form could not be loaded', async () => {
  openPage();
  let isDown = true;
  recordRequests(({ path }) => {
    // Throws as fetch does when the network fails, unlike a refusal, which is an answer. The flag
    // is read at each request, so the same handler serves the second try.
    if (isDown) throw new TypeError('no line');
    return path.endsWith('template.json') ? success(form([TEXT])) : refusal('Nobody');
  });
  // Keeps expected error messages out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  show(FormComponent, { formId: 7 });
  await expect.element(page.getByText('An error has occured. Please try again later.')).toBeVisible();
  isDown = false;
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByLabelText('Text')).toBeVisible();
});
