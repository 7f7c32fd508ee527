/*
 * Registers samples of selecting a marker in the field, fighting a wild creature and seeing the
 * result. Marker samples put a marker into the shared attack container through SelectMarker, and
 * fights and results take theirs from CreateWildMarker. That method also sets the player's points
 * in the container, so calling it has side effects.
 */
using Game;
using QZO.TBL;
using static Game.CatchResultType;

namespace Workbench;

sealed class CatchSamples : Samples
{
    [KeyOf<table_item>] const int StripedEgg = 3100003;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    public CatchSamples()
    {
        AddPage<UIPopupMarkerRorazInfo>(static _ => SelectMarker(CreateWildMarker(), near: true));
        AddPage<UIPopupMarkerRorazInfo>(static _ => SelectMarker(CreateWildMarker(), near: false), variant: "far");
        AddPage<UIPopupMarkerItemInfo>(static _ =>
            SelectMarker(new() { deploy_type = DeployVO.DEPLOY_TYPE_ITEM_HART }, near: false));
        AddPage<UIPopupMarkerItemInfo>(static _ =>
            SelectMarker(new() { deploy_type = DeployVO.DEPLOY_TYPE_TRAP }, near: false),
            variant: "trap");
        AddPages(EUIPage.UIPopupMarkerRorazDeckInfo, EUIPage.UIPopupHiddenRorazAppear);
        AddPage<UIAttackDirectBattle>(static _ => SelectMarker(CreateWildMarker(), near: true));

        // The same fight at three times; only the seconds differ.
        AddFight("waiting", 1);
        AddFight("running", 3.4f);
        AddFight("striking", 5.6f);

        Add(nameof(Panel_FightField), static () => CatchFilms.Begin(Player, outside: true, SUCCESS, answer: 0),
            "outside", 5.6f);

        // The values go to the result as an array. "lost" passes none and so gets an empty one.
        AddResult("caught", SUCCESS, 120, 35, 2, 0);
        AddResult("lost", FAIL_DEFEAT_BATTLE);
        AddResult("egg", GET_TRAP_EGG, StripedEgg);
        AddResult("hearts", GET_HEART, 42);
        AddResult("water", GET_BRAKKA_WATER, 1);
        AddResult("energy", GET_ENERGY, 1);
        AddResult("seed", MILLEAGE, 1);

        AddPage<UIAttackResult>(static page => page.SetResult(UIAttackResult.EAttackResult.Win, new()
        {
            update_item_list = [.. table_item.Data._list.Take(UsesMaxValues ? 6 : 2)
                .Select(static item => new AccountInventoryAddItemVO { item_key = item._key, add_count = 3 })],
            update_roraz_list = [new() { roraz_key = CreateWildMarker().deploy_key }],
        }), seconds: 1.5f);
    }

    /// <summary>
    /// Returns the marker of a wild creature that the player lacks; with maximum values, of one with the longest
    /// texts.
    /// </summary>
    static DeployVO CreateWildMarker()
    {
        var all = table_roraz.Data._list.Where(static row => row._gps_deploy_key > 0)
            .Select(static row => new CRorazData(row._key, 0));
        // Ordinary values take the first creature above grade 1 of whose base the player owns
        // none, and First throws if there is none. Maximum values go by text length alone, owned
        // or not.
        var roraz = UsesMaxValues ? all.MaxBy(static one => one.m_strSkillDesc.Length + one.m_strLeaderSkillDesc.Length)!
            : all.First(static one =>
                one.m_nGrade > 1 && Data.GetInvenBaseRorazVolume(one.m_nBase, onlyUnused: false) == 0);
        // Adds up the combat points of the first four creatures owned, or of fewer if there are
        // fewer.
        Field.curFightPoint = Data.GetInvenRorazList().Take(4).Sum(static one => one.m_nCombatPoint);
        Field.curStaminaPoint = 7;
        return Scatter.SetStrength(new() { deploy_key = roraz.m_nKey });
    }

    static void SelectMarker(DeployVO data, bool near) => Field.SetCurrentMarkerData(new(data, null!), near);

    void AddFight(string variant, float seconds) => Add(nameof(Panel_FightField), static () =>
    {
        var fight = FightField.Create(null);
        fight.StartFightField(CreateWildMarker(), Data.GetInvenRorazList().Select(static roraz => roraz.m_nKey));
        // Taps after 0.2 seconds and then every 0.2 seconds, so the fight goes on without a
        // player.
        fight.CallEvery(0.2f, 0.2f, fight.Tap);
        // The fight is created directly and not as a page, so its node has to be destroyed here.
        CleanUp = fight.Node.DestroyNow;
    }, variant, seconds);

    /// <summary>
    /// The marker is created when the sample runs, not when it is registered, so it follows the
    /// values in use then.
    /// </summary>
    void AddResult(string variant, CatchResultType type, params long[] values) => AddPage<UIPopupCatchResult>(page =>
    {
        page.isTutorial = true;
        page.SetResult(new(type, values) { Marker = CreateWildMarker() }, null);
    }, variant: variant, seconds: 2.3f);
}
