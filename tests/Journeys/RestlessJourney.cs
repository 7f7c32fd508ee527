using System.Numerics;
using Engine;
using Game;
using QZO.TBL;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>
/// A rich player whose hand presses, holds and drags whatever it finds, as a seed tells it, to find what only shows where
/// pages meet. <c>./test hands COUNT [FIRST SEED]</c> sets as many loose as one likes.
/// </summary>
public sealed class RestlessJourney : OnTheRoad
{
    const int MovesOfAnOuting = 70, LastMoves = 25;

    /// <summary>To quit, to sign out and to link the account: the hand says no.</summary>
    static readonly int[] lastQuestions = [80038, 824, 81364];
    static readonly string[] waysOutOfBattle = ["Lobby", "Leave", "Give up", "Stop and collect", "To the shop", "Next room", "OK", "Close", "Menu"];
    /// <summary>By itself it seldom gets far in: each outing begins with some presses, as far as they can be made.</summary>
    static readonly string[][] outings =
    [
        [], ["Bag", "RorazSlot(Clone)", "Grow"], ["Bag", "Eggs", "ItemTile(Clone)"], ["Bag", "Items", "ItemTile(Clone)"],
        ["Adventure", "Enter"], ["Adventure", "Enter", "Start!", "OK"], ["Territory"],
    ];
    static readonly EUIPage[] lobby = [EUIPage.UILobby, EUIPage.UIMyInfo, EUIPage.UIMenuTop, EUIPage.UIMenuBottom];

    /// <summary>For each kind of thing that it has touched, how many moves lay between that and something new.</summary>
    readonly Dictionary<string, int> staleness = [];
    readonly List<string> moves = [];
    Random luck = null!;

    public static TheoryData<int> Hands => [.. Seeds.AskedFor(usually: 1)];

    [Theory, MemberData(nameof(Hands))]
    public void Nothing_breaks_there_is_always_a_way_home_and_the_server_agrees(int seed)
    {
        (luck, Dice.Source, Lots.Source, Device.Browse) = (new(seed), new(seed), new(seed), static _ => { });
        GrowRich();
        try
        {
            foreach (var presses in outings.OrderBy(_ => luck.Next()).ToList())
            {
                foreach (string words in presses) TryToPress(words);
                for (int i = 0; i < MovesOfAnOuting; i++) Move();
                GoHome();
                AgreeWithServer();
            }
        }
        catch (Exception fault) { Assert.Fail($"./test hands 1 {seed}\n{string.Join('\n', moves.TakeLast(LastMoves))}\n{fault}"); }
    }

    public override void Dispose()
    {
        Lots.Source = Random.Shared;
        base.Dispose();
    }

    /// <summary>Now much of a thing, now its last piece, now none.</summary>
    void GrowRich() => Give(server =>
    {
        foreach (int goods in (int[])[GOODS_TYPE_COIN, GOODS_TYPE_KOLVA, GOODS_TYPE_BANANA]) server.Add(goods, OneOf(0, 100, 1_000_000, 1_000_000));
        for (int i = OneOf(3, 20, 95); i > 0; i--) server.AddMonster(OneOf([.. table_roraz.Data._list.Where(static row => Data.GetBaseRoraz(row._key) != null)])._key);
        foreach (var item in table_item.Data._list)
            if (luck.Next(CommonUtil.GetItemCategory(item._item_type) == EItemCategory.Card ? 12 : 1) == 0 && luck.Next(10) > 0)
                server.AddItem(item._key, OneOf(1, 7, 500, 500));
    });

    T OneOf<T>(params T[] choices) => choices[luck.Next(choices.Length)];

    void Move()
    {
        Assert.False(Shows("That did not work"), "a page has offered what the server refuses");
        if (lastQuestions.Any(question => Shows(TableManager.GetString(question))) || luck.Next(25) == 0)
        {
            moves.Add("the back key");
            Back();
        }
        else if (Pressable().GroupBy(Kind).MinBy(kind => Staleness(kind.Key) + 2 * luck.NextSingle()) is { } kind)
        {
            Touch(OneOf([.. kind]));
            Rest();
            staleness[kind.Key] = 1 + Math.Max(Staleness(kind.Key) / 2, Pressable().Select(Kind).Select(Staleness).DefaultIfEmpty().Min());
        }
        else Rest();
    }

    int Staleness(string kind) => staleness.GetValueOrDefault(kind);

    void Rest() => Pass(BattleManager.Existing is { IsFighting: true } ? OneOf(0, 1, 5) : OneOf(0, 0.2f, 0.3f, 0.3f));

    /// <summary>All tiles of a list count as one thing.</summary>
    string Kind(Widget widget) => $"{widget.Node.GetInParents<UIBase>()?.Name}/{widget.Name} {(widget.Get<Tile>() is null ? Words(widget).FirstOrDefault() : "")}";

    void Touch(Widget widget)
    {
        string kind = Kind(widget);
        var (how, seconds, way) = luck.Next(12) switch
        {
            0 => ("holds", 1.2f, Vector2.Zero),
            1 => ("drags", 0.1f, new(luck.Next(-500, 500), luck.Next(-700, 700))),
            _ => ("presses", 0, default),
        };
        moves.Add($"{how} {kind}");
        var place = Middle(widget);
        foreach (var at in (Vector2[])[place, place + way / 2])
        {
            Pointer.Report(at, true);
            Pass(seconds / 2);
        }
        Pointer.Report(place + way, false);
        Player.Step();
    }

    void TryToPress(string words)
    {
        if (Pressable().Where(widget => Bears(widget, words)).ToArray() is not [_, ..] found) return;
        moves.Add($"presses {words}");
        Tap(Middle(words == "Enter" ? found[^1] : OneOf(found))); // of the stages only the first is open
        Pass(0.4f);
    }

    /// <summary>By the back key, and where that does not count by what the screen offers.</summary>
    void GoHome()
    {
        moves.Add("goes home");
        for (int tries = 0; tries < 60 && !IsHome; tries++)
        {
            if (Stage.SceneName == "Scene_Lobby") Back();
            else if (Stage.SceneName == "Scene_BrakkaAttack") LeaveField();
            else if (Stage.SceneName == "Scene_GoogleMap") LeaveMap();
            else if (waysOutOfBattle.FirstOrDefault(CanPress) is { } way) TryToPress(way);
            Pass(0.5f);
        }
        Until(() => IsHome, "the bare lobby", 0);
        Until(() => CanPress("Adventure") && CanPress("Bag") && Clock.Scale == 1, "a lobby that answers", 1);
    }

    void LeaveField()
    {
        if (Shows("Leave the field?")) TryToPress(CanPress("Yes") ? "Yes" : "OK");
        else Back();
    }

    void LeaveMap()
    {
        if (Shows("back to the lobby?")) TryToPress("OK");
        else Back();
    }

    static bool IsHome => Stage.SceneName == "Scene_Lobby" && NetManager.Instance.bInitialized
        && Enum.GetValues<EUIPage>().Where(static page => page != EUIPage.UIAlarm).All(static page => Screens.IsOpen(page) == lobby.Contains(page));
}
