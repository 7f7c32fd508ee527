using Engine;

namespace Game;

public enum EUIMyGoods { Coin, Heart, Kolva, Banana, MAX }

/// <summary>The player's name, level and goods on top of the lobby.</summary>
public class UIMyInfo : UIBase
{
    [Text] const int BananasAreFull = 135;
    const string BoostEffect = "ef_ui_001", ExpBoostEffect = "ef_ui_001_1";

    [Text] static readonly Dictionary<EBoostType, int> boosts = new()
    {
        [EBoostType.Exp] = 139, [EBoostType.Making] = 141, [EBoostType.Banana] = 143, [EBoostType.Altar] = 145, [EBoostType.Battle] = 147,
    };

    [Linked] Picture m_sprAvata = null!;
    [Linked] ProgressBar m_prgExp = null!;
    [Linked] Label m_txtLevel = null!, m_txtNickname = null!, m_txtExp = null!;
    [Linked] Label[] m_txtGoodsValue = [];
    [Linked] Node m_tfBuff = null!, m_tfCharFrame = null!;

    readonly int[] m_nGoods = new int[(int)EUIMyGoods.MAX];
    readonly bool[] m_bBoost = new bool[(int)EBoostType.MAX];

    CPlayerAccount Account => m_DataManager.GetAccount();

    public override void Init()
    {
        base.Init();
        m_EffManager.LoadEffect(BoostEffect);
        m_EffManager.LoadEffect(ExpBoostEffect);
    }

    public override void Show(bool bShow)
    {
        base.Show(bShow);
        if (bShow) SetEffectBuff();
        else ClearBuff();
    }

    protected override EData Shows => EData.Account | EData.Goods;

    protected override void Refresh()
    {
        m_txtLevel.Text = "LV." + Account.nLevel;
        m_txtNickname.Text = Account.strNickname;
        m_sprAvata.Image = CommonUtil.GetPortrait(Account.ePlayerType);
        m_prgExp.Value = Account.GetExpRate();
        m_txtExp.Text = Account.IsMaxLevel() ? "MAX" : $"{Account.nCurrExp:N0} / {Account.nNextExp:N0}";
        ShowGoods(EUIMyGoods.Coin, EGoodsType.Coin);
        ShowGoods(EUIMyGoods.Heart, EGoodsType.Heart);
        ShowGoods(EUIMyGoods.Kolva, EGoodsType.Kolva);
        StopAllRoutines();
        StartRoutine(CheckTimeBoost());
        StartRoutine(BananaCountdown.Show(m_txtGoodsValue[(int)EUIMyGoods.Banana]));
    }

    /// <summary>Lets an amount run to what it is now.</summary>
    void ShowGoods(EUIMyGoods eGoods, EGoodsType eType)
    {
        var label = m_txtGoodsValue[(int)eGoods];
        int nFrom = m_nGoods[(int)eGoods], nTo = m_nGoods[(int)eGoods] = Account.GetGoodsValue(eType);
        Tween.Stop(label.Node);
        if (nTo > nFrom && label.Text != "") m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_coin);
        if (nFrom == nTo || label.Text == "") label.Text = Written(nTo);
        else Tween.Value(label.Node, 0, 1, 0.6f, fDone => label.Text = Written(nFrom + (long)((nTo - (double)nFrom) * fDone)));

        // the box of the hearts holds four digits
        string Written(long n) => eGoods != EUIMyGoods.Heart || n < 10_000 ? $"{n:N0}" : n < 1_000_000 ? $"{n / 1000}K" : $"{n / 1_000_000}M";
    }

    // ---- boosts

    public void SetEffectBuff()
    {
        ClearBuff();
        if (Account.GetActiveBuffCount() > 0) m_EffManager.SetActiveUIPageEffect(BoostEffect, m_tfBuff.Position, true);
        if (Account.IsBoost(EBoostType.Exp)) m_EffManager.SetActiveUIPageEffect(ExpBoostEffect, m_tfCharFrame.Position, true);
    }

    public void ClearBuff()
    {
        m_EffManager.SetInactiveEffect(BoostEffect);
        m_EffManager.SetInactiveEffect(ExpBoostEffect);
    }

    /// <summary>Tells of each boost that ends, until none is left.</summary>
    IEnumerator<Wait> CheckTimeBoost()
    {
        int nActive;
        do
        {
            nActive = 0;
            foreach (var (eType, nEnded) in boosts)
            {
                ref bool bActive = ref m_bBoost[(int)eType];
                bool bWas = bActive;
                bActive = Account.CheckBoostRemainTime(eType) > 0;
                if (bActive) nActive++;
                else if (bWas)
                {
                    m_UIManager.ShowActionMessage(TableManager.GetString(nEnded));
                    if (eType == EBoostType.Exp) m_EffManager.SetInactiveEffect(ExpBoostEffect);
                    m_DataManager.Changed(EData.Goods); // tickets and stamina grow at their usual pace again
                }
            }
            if (nActive == 0) m_EffManager.SetInactiveEffect(BoostEffect);
            yield return Wait.Seconds(1);
        }
        while (nActive > 0);
    }

    // ---- buttons

    public void OnClickBuff() => m_UIManager.OpenPopup(EUIPage.UIPopupBuff);
    public void OnClickRecord() => m_UIManager.OpenPopup(EUIPage.UIPopupMyRecord);

    public void OnPressCharge(int nIndex)
    {
        switch (nIndex)
        {
            case 0: m_UIManager.OpenShopPage((int)EGoodsType.Coin); break;
            case 1: m_UIManager.OpenShopPage((int)EGoodsType.Heart); break;
            case 2: m_UIManager.OpenShopPage((int)EGoodsType.Kolva); break;
            case 3 when m_DataManager.IsCheckGooldsFull(EGoodsType.Banana): m_UIManager.Notice(TableManager.GetString(BananasAreFull)); break;
            case 3 when !m_DataManager.IsCheckGoods(EGoodsType.Kolva, m_DataManager.GetBananaChargeCost()):
                m_UIManager.LoadPopupLackGoods(EGoodsType.Kolva);
                break;
            case 3: m_UIManager.OpenShopPage((int)EGoodsType.Banana); break;
        }
    }
}
