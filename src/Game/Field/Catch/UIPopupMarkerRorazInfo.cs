/*
 * Presents the field's current marker as a monster and leads from there to the battle or to more
 * water. Refresh copies the marker's data, first switches the parts of the popup by whether the
 * monster is known and within reach, and then fills in the texts. Click_Catch hands over to the
 * field through its receiver, while AskForWater is passed to the price button together with the
 * player's stamina.
 */
using Engine;

namespace Game;

/// <summary>Shows a wild monster in close-up; within reach, also its skills and the chance to catch it.</summary>
public class UIPopupMarkerRorazInfo : FieldPopup
{
    [Text] const int Catch = 85009, ComeCloser = 85022, AskDrink = 81353, AskBuyWater = 81354;

    [Linked] ModelView view = null!;
    [Linked] Sprite m_srtElement = null!;
    [Linked] Stars stars = null!;
    [Linked] Amount power = null!, mileage = null!;
    [Linked] PriceButton m_goCatch = null!;
    [Linked] Node m_goRorazInfo = null!, m_goUnknown = null!, walkUp = null!, newMark = null!;
    [Linked] Label txtTitle = null!, m_txtCatchPercent = null!, m_txtSkillCool = null!, m_txtSkillMP = null!;
    [Linked] Label m_txtActiveSkillName = null!, m_txtActiveSkillInfo = null!;
    [Linked] Label m_txtLeaderbuffName = null!, m_txtLeaderbuffInfo = null!;

    DeployVO mData = new();

    /// <summary>
    /// Reach, range and fight points are read from the field at each call, but the monster's power
    /// comes from mData, so Refresh has to set that first.
    /// </summary>
    public int GetCatchPercent() =>
        CatchOdds.Percent(Field.curMarkerIsTouchOn, Field.curRemainExpandRange >= 1, Field.curFightPoint,
            mData.roraz_power_current);

    protected override void Refresh()
    {
        // Without a marker an empty record takes its place. Its table_values is null, so it counts
        // as unknown: the catch button and details are hidden, and the method returns before the
        // texts.
        mData = Field.curMarkerData?.data ?? new();
        bool known = mData.table_values is not null;
        bool near = Field.curMarkerIsTouchOn;
        // with GPS, the player may be unable to get there in the real world, so they can also catch from afar
        bool byGps = GameManagerContainer.Instance.m_SettingInfo.IsAttackGPS;
        m_goCatch.SetBtnText(TableManager.GetString(near ? Catch : ComeCloser));
        m_goCatch.Show("icon-drop", 1, static () => Field.curStaminaPoint, AskForWater);
        m_goCatch.Node.SetActive(known && (near || byGps));
        m_goRorazInfo.SetActive(known && near);
        power.Node.SetActive(known && near);
        m_goUnknown.SetActive(!near);
        walkUp.SetActive(!byGps);
        if (!known) return;

        var roraz = new CRorazData(mData.deploy_key, 0);
        view.ShowRoraz(roraz.m_strModelPath);
        stars.Show(roraz);
        // Owning even one rules out the mark here, as nothing has been caught yet.
        newMark.SetActive(UIPopupCatchResult.IsNew(roraz, owned: 0));
        txtTitle.Text = roraz.m_strName;
        m_srtElement.Image = CommonUtil.GetAttributeIcon(roraz.m_eAttribute);
        m_txtCatchPercent.Text = $"{GetCatchPercent():N0}%";
        power.Show("icon-sword", $"{mData.roraz_power_current:N0}");
        mileage.Show("icon-footprints", $"+{mData.roraz_point:N0}");
        m_txtActiveSkillName.Text = roraz.m_strSkillName;
        m_txtActiveSkillInfo.Text = roraz.m_strSkillDesc;
        // Hundredths of a second become seconds: 250 is shown as 2.5 and 300 as 3.
        m_txtSkillCool.Text = $"{roraz.m_nSkillCoolTime / 100f:0.#}";
        m_txtSkillMP.Text = $"{roraz.m_nSkillCost:0.#}";
        m_txtLeaderbuffName.Text = roraz.m_strLeaderSkillName;
        m_txtLeaderbuffInfo.Text = roraz.m_strLeaderSkillDesc;
    }

    void OnClickTexture() => view.Cheer();

    public void Click_Catch()
    {
        // Without room the popup stays open and no battle starts.
        if (!DeckReadiness.HasRoom()) return;
        Show(false);
        Field.fieldReceiver?.OnEvent(eFieldEventType.Start_Roraz_Battle);
    }

    /// <summary>
    /// Water in the inventory leads to an offer to drink it, otherwise to one to visit the market.
    /// This popup closes for the market just when the player confirms.
    /// </summary>
    void AskForWater()
    {
        if (m_DataManager.GetInvenItemVolume(EItemCategory.Item, Attack_Item.Water) > 0)
            Field.Confirm(AskDrink, ButtonWords.Drink, UIAttackInven.DrinkWater);
        else Field.Confirm(AskBuyWater, ButtonWords.ToTheMarket, () =>
        {
            Show(false);
            UIAttackInven.OpenMarket();
        });
    }
}
