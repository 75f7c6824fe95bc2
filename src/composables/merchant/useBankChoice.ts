import { reactive } from 'vue'
import { usePageChoice } from '@/composables/usePageChoice'

/** The bank of an account, chosen on the page that lists them. */
export function useBankChoice(openBank = '') {
  const open = usePageChoice('bankListRefresh', (chosen) => Object.assign(bank, chosen))
  const bank = reactive({
    bankId: null as number | null,
    openBank,
    choose: () =>
      open('/pages/wallet/bankList', {
        bankId: JSON.stringify(bank.bankId),
        openBank: JSON.stringify(bank.openBank),
      }),
  })
  return bank
}
