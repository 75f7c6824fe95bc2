import { reactive } from 'vue'
import { hear } from '@/app/events'
import { openPage } from '@/app/navigation'

/** The bank of an account, chosen on the page that lists them. */
export function useBankChoice(openBank = '') {
  const bank = reactive({
    bankId: null as number | null,
    openBank,
    choose: () =>
      openPage('/pages/wallet/bankList', {
        bankId: JSON.stringify(bank.bankId),
        openBank: JSON.stringify(bank.openBank),
      }),
  })
  hear('bankListRefresh', (chosen) => Object.assign(bank, chosen))
  return bank
}
