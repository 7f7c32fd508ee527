/*
 * Registers samples of the character selection and character skill pages; LearnSkills first puts
 * skill points and levels into the account data for the two that need them.
 */
using Game;
using QZO.TBL;

namespace Workbench;

sealed class AccountSamples : Samples
{
    public AccountSamples()
    {
        AddPages(EUIPage.UICharacterSelect);
        AddPage<UICharSelectDetail>(after: static page => page.SetInfo(2));
        AddPage<UIPopupNickname>(after: static page => page.SetData(3));
        AddPage<UIPopupCharSetting>(before: static _ => LearnSkills());
        AddPage<UIPopupCharSkillUp>(static _ => LearnSkills(),
            static page => page.Open(1, table_character.Data.GetItem(1)!._skill_key_2, 5));
    }

    static void LearnSkills()
    {
        var account = Data.GetAccount();
        account.nSkillPoint = UsesMaxValues ? 99 : 4;
        // AddRange appends, so without this a second sample would leave six levels instead of
        // three.
        account.listSkillLevel.Clear();
        account.listSkillLevel.AddRange([3, 1, 5]);
    }
}
