using Game;
using QZO.TBL;
using static Game.CatchResultType;

namespace Workbench;

sealed class CatchSamples : Samples
{
    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    public CatchSamples()
    {
        Page<UIPopupMarkerRorazInfo>(static _ => Tap(Wild(), near: true));
        Page<UIPopupMarkerRorazInfo>(static _ => Tap(Wild(), near: false), variant: "far");
        Page<UIPopupMarkerItemInfo>(static _ => Tap(new() { deploy_type = DeployVO.DEPLOY_TYPE_ITEM_HART }, near: false));
        Page<UIPopupMarkerItemInfo>(static _ => Tap(new() { deploy_type = DeployVO.DEPLOY_TYPE_TRAP }, near: false),
            variant: "trap");
        Pages(EUIPage.UIPopupMarkerRorazDeckInfo, EUIPage.UIPopupHiddenRorazAppear);
        Page<UIAttackDirectBattle>(static _ => Tap(Wild(), near: true));

        Fight("waiting", 1);
        Fight("running", 3.4f);
        Fight("striking", 5.6f);

        Add(nameof(Panel_FightField), static () => CatchFilms.Begin(Player, outside: true, SUCCESS, answer: 0),
            "outside", 5.6f);

        Result("caught", SUCCESS, 120, 35, 2, 0);
        Result("lost", FAIL_DEFEAT_BATTLE);
        Result("egg", GET_TRAP_EGG, 0);
        Result("hearts", GET_HEART, 42);
        Result("water", GET_BRAKKA_WATER, 1);
        Result("energy", GET_ENERGY, 1);
        Result("seed", MILLEAGE, 1);

        Page<UIAttackResult>(static page => page.SetResult(UIAttackResult.EAttackResult.Win, new()
        {
            update_item_list = [.. table_item.Data._list.Take(UsesMaxValues ? 6 : 2)
                .Select(static item => new AccountInventoryAddItemVO { item_key = item._key, add_count = 3 })],
            update_roraz_list = [new() { roraz_key = Wild().deploy_key }],
        }), seconds: 1.5f);
    }

    /// <summary>Returns a wild creature that the player lacks; when overfull, one with the longest texts.</summary>
    static DeployVO Wild()
    {
        var all = table_roraz.Data._list.Where(static row => row._gps_deploy_key > 0)
            .Select(static row => new CRorazData(row._key, 0));
        var roraz = UsesMaxValues ? all.MaxBy(static one => one.m_strSkillDesc.Length + one.m_strLeaderSkillDesc.Length)!
            : all.First(static one => one.m_nGrade > 1 && Data.GetInvenBaseRorazVolume(one.m_nBase, false) == 0);
        Field.curFightPoint = Data.GetInvenRorazList().Take(4).Sum(static one => one.m_nCombatPoint);
        Field.curStaminaPoint = 7;
        return Scatter.Rated(new() { deploy_key = roraz.m_nKey });
    }

    static void Tap(DeployVO data, bool near) => Field.SetCurrentMarkerData(new(data, null!), near);

    void Fight(string variant, float seconds) => Add(nameof(Panel_FightField), static () =>
    {
        var fight = FightField.Create(null);
        fight.StartFightField(Wild(), Data.GetInvenRorazList().Select(static roraz => roraz.m_nKey));
        fight.CallEvery(0.2f, 0.2f, fight.Tap);
        CleanUp = fight.Node.DestroyNow;
    }, variant, seconds);

    void Result(string variant, CatchResultType type, params long[] values) => Page<UIPopupCatchResult>(page =>
    {
        if (type == GET_TRAP_EGG) values = [table_item.Data._list.Find(static item => item._icon == "Egg_03")!._key];
        page.isTutorial = true;
        page.SetResult(new(type, values) { Marker = Wild() }, null);
    }, variant: variant, seconds: 2.3f);
}
