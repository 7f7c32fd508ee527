using System.Numerics;
using Engine;
using Game;
using Game.Country;
using Server;
using static Game.DeployVO;

namespace Tests.Journeys;

/// <summary>What there is to find in the field, and what happens when it is not to be had after all.</summary>
public sealed class MarkerJourney : InTheField
{
    public MarkerJourney() => EnterField();

    /// <summary>The nearest of its kind, with nothing else in the way to it.</summary>
    static Attack_Marker Only(eType kind)
    {
        var only = Nearest(kind);
        foreach (var other in Page.mGPSItemBox.Markers.Except([only]).ToList()) Page.mGPSItemBox.RemoveMarkerData(other);
        return only;
    }

    void BeginFight(Attack_Marker wild)
    {
        StandBefore(wild.objMarker.Position);
        TapMarker(wild);
        Press("Catch");
    }

    [Fact]
    public void A_creature_greets_who_walks_up_to_it_is_caught_and_is_found_in_the_bag()
    {
        var wild = Only(eType.Roraz);
        Assert.InRange(wild.scriptMarker.Distance, 0, 50); // nobody begins with a search
        var known = Data.GetInvenRorazList().Select(static one => one.m_nSID).ToList();
        Page.mAvatar.Jump(wild.objMarker.Position
            + new Vector3(Math.Sign(Page.mLocationMgr.zoneCenterPos.X - wild.objMarker.Position.X) * 60, 0, 0));
        Press(static widget => widget.Get<MarkerSign>() != null, "the sign that points to it");
        RunFor(0.5f);
        Keys.Report(Key.W, true);
        Until(wild.IsTouchOn, "the creature in reach");
        Until(() => wild.objMarker.GetInChildren<WildCreature>()!.Node.Child("pr_exmark") != null, "its greeting", patience: 0.5f);
        Keys.Report(Key.W, false);
        RunFor(0.5f);
        BeLucky();
        TapMarker(wild);
        Press("Catch");
        Press("Tap to continue");
        ClosePopups();
        Assert.True(wild.scriptMarker == null);

        Back();
        Press("To the lobby");
        Press("Bag");
        var caught = Assert.Single(Data.GetInvenRorazList(), one => !known.Contains(one.m_nSID));
        Assert.Equal(wild.data.deploy_key, caught.m_nKey);
        Until(() =>
            Stage
                .Find<UIInven>()!.Node
                .GetAllInChildren<Picture>()
                .Exists(one => one.Image == CommonUtil.GetPortrait(caught.m_strIconName)),
            "its tile");
        AgreeWithServer();
    }

    [Theory]
    [InlineData(0, -1)]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    public void A_creature_makes_room_for_summoner_and_companion_takes_taps_there_and_comes_home(int east, int north)
    {
        var wild = Only(eType.Roraz);
        var home = wild.objMarker.Position;
        var way = new Vector3(east, 0, north);
        StandBefore(home - way * 25, 0);
        Player.Stepped = () =>
        {
            var creature = wild.objMarker.GetInChildren<WildCreature>()!.Node.Position;
            Assert.All((Node[])[Page.mAvatar.Body, Page.mAvatar.LeadBody],
                who => Assert.InRange(Vector3.Distance(who.Position, creature), 2.5f, 40));
        };
        Page.mAvatar.WalkTo(home);
        RunFor(4);
        Assert.True(HasRoom(), "nothing makes way for it");
        TapWorld(wild.objMarker.GetInChildren<WildCreature>()!.Node.Position + Vector3.UnitY * 2);
        See("Catch chance");
        Back();
        Page.mAvatar.WalkTo(home + way * 20);
        RunFor(6);
        Assert.InRange(Vector3.Distance(wild.objMarker.GetInChildren<WildCreature>()!.Node.Position, home), 0, 3);
        Assert.False(HasRoom());
        Player.Stepped = null;

        bool HasRoom() => Clearing.Covers(wild.objMarker.GetInChildren<WildCreature>()!.Node.Position.Down(), 0);
    }

    [Fact]
    public void A_creature_that_is_run_after_stays_in_reach_and_runs_through_nobody()
    {
        var wild = Only(eType.Roraz);
        StandBefore(wild.objMarker.Position);
        var creature = wild.objMarker.GetInChildren<WildCreature>()!.Node;
        Player.Stepped = () => Assert.InRange(Vector3.Distance(Page.mAvatar.LeadBody.Position, creature.Position), 0.7f, 40);
        for (int turn = 0; turn < 48; turn++)
        {
            var seen = Camera.Main!.Node;
            var way = Vector3.Normalize(creature.Position - Here);
            Steer(Vector3.Dot(way, seen.Right), Vector3.Dot(way, Vector3.Cross(seen.Right, Vector3.UnitY)));
            RunFor(0.25f);
            Assert.True(wild.IsTouchOn());
        }
        Player.Stepped = null;
        Steer(0, 0);
        RunFor(0.5f);
        TapWorld(creature.Position + Vector3.UnitY * 2);
        See("Catch chance");

        static void Steer(float right, float ahead)
        {
            const float least = 0.38f; // of eight ways the nearest
            Keys.Report(Key.D, right > least);
            Keys.Report(Key.A, right < -least);
            Keys.Report(Key.W, ahead > least);
            Keys.Report(Key.S, ahead < -least);
        }
    }

    [Fact]
    public void A_sign_keeps_its_creature_while_others_come_nearer()
    {
        var wild = Page.mGPSItemBox.Markers
            .Where(static one => one.data.type == eType.Roraz)
            .DistinctBy(static one => one.data.deploy_key)
            .Take(3).ToList();
        foreach (var other in Page.mGPSItemBox.Markers.Except(wild).ToList()) Page.mGPSItemBox.RemoveMarkerData(other);
        Assert.Equal(FacesAt(40, 50, 60), FacesAt(60, 50, 40));

        List<string> FacesAt(params float[] metres)
        {
            foreach (var (one, far) in wild.Zip(metres)) one.objMarker.Position = Here - Vector3.UnitZ * far; // behind the camera
            Player.Step();
            return [.. Stage.Find<MarkerSigns>()!.Node.GetAllInChildren<Picture>().Select(static face => face.Image)];
        }
    }

    [Theory]
    [InlineData(-0.47f), InlineData(0.47f)]
    public void A_creature_at_the_side_of_a_wide_window_is_seen(float side)
    {
        Camera.SetWindowAspect(16 / 9f);
        RunFor(0.5f);
        var wild = Only(eType.Roraz);
        wild.objMarker.Position = Ray.Through(Camera.Main!, new(side * Camera.ScreenWidth, 300)).Ground!.Value;
        RunFor(0.5f);
        Assert.True(wild.objMarker.Child("marker")!.Active);
    }

    [Fact]
    public void A_creature_far_away_shows_only_who_it_is_until_the_player_has_walked_up()
    {
        var wild = Only(eType.Roraz);
        StandBefore(wild.objMarker.Position, 60);
        TapWorld(Here + Vector3.UnitZ * 20);
        RunFor(0.5f);
        TapMarker(wild);
        See("Too far away to tell.");
        Assert.False(CanPress("Catch") || Shows("Catch chance"));
        var place = Here;
        RunFor(0.5f);
        Assert.Equal(place, Here);
        Back();
        StandBefore(wild.objMarker.Position);
        TapMarker(wild);
        See("Catch chance");
        Assert.True(CanPress("Catch"));
    }

    [Fact]
    public void A_hidden_creature_says_what_is_missing_and_waits_for_it()
    {
        var hidden = Only(eType.Attack);
        Field.WaterCountChange(0);
        StandBefore(hidden.objMarker.Position, 3);
        See("out of energy");
        Assert.False(Screens.IsOpen(EUIPage.UIPopupHiddenRorazAppear));
        Field.WaterCountChange(1);
        Until(static () => Page.mFightField.IsRunning, "the fight");
    }

    [Fact]
    public void A_box_opens_only_in_reach_and_the_last_of_the_day_takes_its_like_along()
    {
        Arrange(static server => server.EditDaily<FieldDay>().Opened[(int)eType.ItemHeart] = SystemValues.HeartBoxesADay - 1);
        EnterField();
        var box = Nearest(eType.ItemHeart);
        foreach (var kind in (eType[])[eType.Roraz, eType.Attack, eType.Trap, eType.ItemRecovery]) Page.mGPSItemBox.RemoveAll(kind);
        int hearts = Data.GetGoodsCount(EGoodsType.Heart);
        RunFor(2.5f);
        StandBefore(box.objMarker.Position, 31);
        TapMarker(box);
        Until(() => Screens.IsOpen(EUIPage.UIPopupMarkerItemInfo), "the look from afar");
        Back();

        StandBefore(box.objMarker.Position, 29);
        TapMarker(box);
        Assert.False(Player.Within(0.7f, () => Shows($"+{box.data.deploy_key}"))); // it is seen to open first
        Back(); // closes nothing that nobody has seen
        See($"+{box.data.deploy_key}", patience: 0.3f);
        See("last box of Hearts");
        Assert.Empty(Page.mGPSItemBox.Markers);
        Assert.Equal(hearts + box.data.deploy_key, Data.GetGoodsCount(EGoodsType.Heart));
        AgreeWithServer();
    }

    [Theory]
    [InlineData(10, "Spring water +1!")]
    [InlineData(9, "energy +1!")]
    public void A_box_of_water_says_whether_it_was_drunk_or_bottled(int energy, string text)
    {
        Arrange(server => server.Pay(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA, 10 - energy));
        var box = Only(eType.ItemRecovery);
        StandBefore(box.objMarker.Position);
        TapMarker(box);
        See(text);
        AgreeWithServer();
    }

    [Theory]
    [InlineData(0, "One of today's missions is done!")]
    [InlineData(3, "Your reward is in the mail.")]
    public void The_missions_are_counted_at_every_entry_and_each_that_is_done_is_told(int catches, string text)
    {
        Arrange(server =>
        {
            var day = server.EditDaily<FieldDay>();
            day.Boxes = day.Trees = 1;
            day.Catches = catches;
        });
        Player.EnterField();
        See("Find gift boxes 1/2");
        ClosePopups();
        var box = Only(eType.ItemRecovery);
        StandBefore(box.objMarker.Position);
        TapMarker(box);
        See(text);
        Player.EnterField();
        See("Find gift boxes 2/2");
    }

    [Fact]
    public void The_first_box_of_a_new_day_is_not_the_last_of_the_old_one()
    {
        Arrange(static server => server.EditDaily<FieldDay>().Opened[(int)eType.ItemHeart] = SystemValues.HeartBoxesADay - 1);
        EnterField();
        foreach (var kind in (eType[])[eType.Roraz, eType.Attack, eType.Trap, eType.ItemRecovery]) Page.mGPSItemBox.RemoveAll(kind);
        int boxes = Page.mGPSItemBox.Markers.Count;
        RunFor(2.5f);
        TurnOfDay(60);
        var box = Nearest(eType.ItemHeart);
        StandBefore(box.objMarker.Position);
        TapMarker(box);
        See($"+{box.data.deploy_key}");
        RunFor(3);
        Assert.Equal(boxes - 1, Page.mGPSItemBox.Markers.Count);
    }

    [Fact]
    public void A_zone_is_strewn_anew_for_who_comes_back_and_for_who_asks_for_it()
    {
        static List<string> Scattered() =>
            [.. Page.mGPSItemBox.Markers.Where(static one => !one.data.isSpecial).Select(static one => one.data.uuid).Order()];
        var home = Here;
        void SeeOthers(List<string> left) =>
            Until(() => Scattered() is { Count: > 50 } now && !now.Intersect(left).Any(), "the fresh field");

        var left = Scattered();
        Page.mAvatar.Jump(Page.mLocationMgr.zoneCenterPos + Vector3.UnitX * Page.mLocationMgr._tileSize);
        RunFor(1);
        ClosePopups();
        Page.mAvatar.Jump(home);
        SeeOthers(left);

        left = Scattered();
        Press("Menu");
        Press("Bring new Roraz");
        Read("Bring new Roraz and boxes", "Bring them");
        SeeOthers(left);
    }

    [Fact]
    public void A_creature_that_was_taken_meanwhile_costs_nothing_and_runs_away()
    {
        var wild = Only(eType.Roraz);
        Arrange(server => server.EditDaily<FieldDay>().Taken.Add(wild.data.uuid));
        BeginFight(wild);
        Read("It's already gone");
        var creature = wild.objMarker.GetInChildren<WildCreature>()!;
        Until(() => Vector3.Distance(creature.Node.Position, Here) > 35, "its flight");
        Until(() => creature == null && Field.TakesTaps, "the open field");
        Arrange(static server => Assert.Equal(10, server.Count(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA)));
    }

    [Fact]
    public void A_connection_lost_in_a_catch_is_told_and_leads_back_to_the_start_with_the_place_kept()
    {
        BeginFight(Only(eType.Roraz));
        var place = Page.mLocationMgr.Position;
        var server = WebAgent.url;
        WebAgent.url = "http://127.0.0.1:1/";
        See("unstable network");
        WebAgent.url = server;
        ForgetErrors();
        Press("OK");
        PassTheGate();
        Until(() => CanPress("Field"), "the lobby");
        EnterField();
        Assert.InRange(Page.mLocationMgr.Position.DistanceTo(place), 0, 15);
        Assert.Equal(10, Field.curStaminaPoint);
    }

    [Fact]
    public void A_zone_without_its_record_is_Diris()
    {
        Field.SetZone(2, null, null, [new() { deploy_type = 1, sid = 7 }], [], []);
        Field.NameZone("12-34");
        Assert.Equal(("Diri's land", 0), (Field.fieldZoneName, Field.zoneObjList.Count));
        EventSystem.Handler.Broadcast(new EventSystem.Msg.BrakkaFieldEvent(EventSystem.Msg.BrakkaFieldEvent.eEventType.welcomePopup));
        See("Diri's dark tree");
    }
}
