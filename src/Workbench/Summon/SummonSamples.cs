using Engine;
using Game;

namespace Workbench;

sealed class SummonSamples : Samples
{
    const string Hud = "Panel_SummonCard";

    public SummonSamples()
    {
        Add(Hud, static () => Player.EnterCards());
        Add(Hud, static () => Player.EnterCards().Click_BattleStart(), "battle", seconds: 4.2f);
        Add(Hud, static () =>
        {
            Device.Browse = static _ => { };
            Player.EnterCards().Click_Folder();
        }, "folder");
        Look("search", ESightTrouble.None, picture: null);
        Look("no-card", ESightTrouble.None, "kitchen.jpg");
        Look("almost", ESightTrouble.None, picture: null, almost: true);
        Look("two-cards", ESightTrouble.None, picture: null, cards: 2);
        foreach (var trouble in Enum.GetValues<ESightTrouble>().Skip(1)) Look(trouble.ToString(), trouble, picture: null);
        Panel<UIPopupSummonCardStart>(nameof(UIPopupSummonCardStart));
        Panel<UIPopupSummonCardResult>(nameof(UIPopupSummonCardResult), static popup =>
        {
            popup.SetUserInfo(Data.GetAccount(), "emberfox_1", Overfull ? 99 : 7, Overfull ? 99 : 9, Words(Enumerable.Range(9110, 9)));
            popup.SetCoins(Overfull ? 9999 : 124, Overfull ? 9999 : 312, Overfull ? 9999 : SystemValues.SummonDailyCoins);
        });
    }

    void Look(string variant, ESightTrouble trouble, string? picture, int cards = 0, bool almost = false) =>
        Panel<Panel_SummonCard>(Hud, panel =>
        {
            var table = new Node("Table", panel.Node).Add<Sprite>();
            table.Image = "white";
            table.Colour = new(201, 154, 102);
            table.Size = new(1080, 1920);
            table.Depth = -1;
            panel.ShowType(ECardType.Melee);
            panel.ShowSource(picture, 1, 20);
            panel.ShowState(ESummonState.Looking, isSummoned: cards > 0);
            panel.ShowSight(trouble, isLoading: false, cards, otherType: false, almost);
        }, variant);
}
