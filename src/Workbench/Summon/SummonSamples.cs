/*
 * Shows the card summoning screen in two ways. The first samples enter it through
 * Player.EnterCards, as a player would; those from AddState place its panel alone over the lobby
 * and set its state by hand, so no camera or recognition is needed. Samples.Show destroys such a
 * panel before the next sample, so no CleanUp is needed.
 */
using Engine;
using Game;

namespace Workbench;

sealed class SummonSamples : Samples
{
    const string Hud = "Panel_SummonCard";

    public SummonSamples()
    {
        Add(Hud, static () => Player.EnterCards());
        // Waits 4.2 seconds instead of the usual 0.8, until everything in the battle is visible.
        Add(Hud, static () => Player.EnterCards().Click_BattleStart(), "battle", seconds: 4.2f);
        Add(Hud, static () =>
        {
            // Has to be replaced before the click, so that the click opens nothing outside the
            // program.
            Device.OpenUri = static _ => { };
            Player.EnterCards().Click_Folder();
        }, "folder");
        AddState("search", EVisionError.None, picture: null);
        AddState("no-card", EVisionError.None, "kitchen.jpg");
        AddState("almost", EVisionError.None, picture: null, almost: true);
        AddState("two-cards", EVisionError.None, picture: null, cards: 2);
        // GetValues sorts by number, so Skip(1) leaves out the lowest value. A new error gets its
        // own sample without a change here.
        foreach (var error in Enum.GetValues<EVisionError>().Skip(1)) AddState(error.ToString(), error, picture: null);
        AddPanel<UIPopupSummonCardStart>(nameof(UIPopupSummonCardStart));
        AddPanel<UIPopupSummonCardResult>(nameof(UIPopupSummonCardResult), static popup =>
        {
            popup.SetUserInfo(Data.GetAccount(), "emberfox_1", UsesMaxValues ? 99 : 7, UsesMaxValues ? 99 : 9,
                ChooseText(Enumerable.Range(9110, 9)));
            popup.SetCoins(UsesMaxValues ? 9999 : 124, UsesMaxValues ? 9999 : 312,
                UsesMaxValues ? 9999 : SystemValues.SummonDailyCoins);
        });
    }

    void AddState(string variant, EVisionError error, string? picture, int cards = 0, bool almost = false) =>
        AddPanel<Panel_SummonCard>(Hud, panel =>
        {
            // A child of the panel's node, so it disappears together with the panel.
            var table = new Node("Table", panel.Node).Add<Sprite>();
            table.Image = "white";
            table.Colour = new(201, 154, 102);
            table.Size = new(1080, 1920);
            table.Depth = -1;
            panel.ShowType(ECardType.Melee);
            panel.ShowSource(picture, 1, 20);
            // A card count above 0 also means summoned, so only "two-cards" is shown that way.
            panel.ShowState(ESummonState.Looking, isSummoned: cards > 0);
            panel.ShowVision(error, isLoading: false, cards, otherType: false, almost);
        }, variant);
}
