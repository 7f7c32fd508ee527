/*
 * Lists films that show the battle overlay, which FilmGallery finds through the base class and
 * plays one after another. The setups come from a few builders, and Whole and Aimed turn them into
 * films of a general view or of a well-timed tap. The remaining films force their moment through
 * OnFrame, which runs before every frame, or wait for an event. FilmGallery starts each setup in a
 * battle scene and counts the picture times from the trigger.
 */
using Game;
using static Game.BattleEventKind;

namespace Workbench;

/// <summary>Films of the overlay in every type of battle, and of its special moments.</summary>
sealed class HudFilms : Films
{
    const int ThreeWaves = 10010104;

    /// <summary>
    /// Each read builds a new setup. GameHarness.EnterBattle recognises its battle by reference, so
    /// two films that shared one instance could be taken for the same battle.
    /// </summary>
    public static BattleSetup WithHelper =>
        BattleSetup.Adventure(ThreeWaves, BattleFilms.FourAgainstFour().Mine) with
        {
            Helper = CreateTeam(3, "sunwren").Slots[0],
        };

    public static BattleSetup CreateMatch(EBattleType type)
    {
        // The longest name tests the room that the overlay has for the opponent. The fixed seed is
        // part of the setup, so every match starts from the same one.
        var visitors = BattleFilms.FourAgainstFour().Opponent! with { Name = GameHarness.LongestName };
        return BattleSetup.Versus(BattleFilms.FourAgainstFour().Mine, visitors, type) with { Seed = 7 };
    }

    public static BattleSetup CreateCastle(int items) =>
        CreateMatch(EBattleType.CroudCastle) with
        {
            Items = [.. new[] { BattleSetupBuilder.Potion, 6600201, 6600301 }.Select(key => (key, items))],
        };

    /// <summary>
    /// This is an iterator: its body runs while FilmGallery asks for films, by which time the
    /// harness exists and the tables can be read. Each setup is built only when its film is
    /// reached.
    /// </summary>
    protected override IEnumerable<Film> All()
    {
        var clan = new CStageData();
        clan.InitMahaClan(QZO.TBL.table_mahatribe.Data._list[0]._key, default, "");
        var sets = CreateTeam(2, "emberfox", "emberfox", "emberfox", "starowl").WithSets();
        yield return Whole("adventure", WithHelper);
        yield return Whole("clan", new(EBattleType.MahaClan, clan, sets));
        yield return Whole("castle", CreateCastle(items: 4));
        yield return Whole("castle-boss",
            CreateCastle(items: 4) with { Opponent = null, CroudPoint = SystemValues.CroudRooms });
        yield return Whole("sets", BattleSetup.Versus(sets, sets));
        yield return Whole("first-battle", BattleSetup.FirstBattle());
        yield return Whole("lesson", BattleSetup.FieldLesson());
        EBattleType[] duels =
        [
            EBattleType.Altar, EBattleType.RankBattle, EBattleType.Friendly, EBattleType.BrakkaGo, EBattleType.PondMoon,
        ];
        foreach (var type in duels) yield return Whole(type.ToString().ToLowerInvariant(), CreateMatch(type));

        yield return Aimed("perfect", TimingCircle.PerfectFrom);
        yield return Aimed("good", 0.3f);
        yield return new("hud-friend", WithHelper)
        {
            Trigger = static e => e is { Kind: SkillCalled, Unit.IsFriend: true },
            Interval = 0.6f, PicturesBefore = 1, Pictures = 6,
            OnFrame = static battle => battle.Controls.ClickActiveSkill(battle.Mine.friendRoraz!),
        };
        yield return new("hud-round-won", CreateMatch(EBattleType.RankBattle))
        {
            Trigger = static e => e.Kind == RoundEnds, Interval = 1.2f, PicturesBefore = 2, Pictures = 12,
        };
        // The extra 0.5 seconds on the clock before each fighting frame bring the bonus sooner.
        // They go on after the trigger, between the three pictures, too.
        yield return new("hud-moon", CreateMatch(EBattleType.PondMoon))
        {
            Trigger = static e => e.Kind == PondBonus, Interval = 0.7f, Pictures = 3, Crop = Crop.Full,
            OnFrame = static battle => { if (battle.IsFighting) battle.Clock.Step(0.5f); },
        };
        yield return new("hud-defeat", WithHelper)
        {
            Trigger = static e => e.Kind == Fall, Interval = 1.5f, Pictures = 3, Crop = Crop.Full,
            OnFrame = static battle => { if (battle.IsFighting) battle.Mine.Surrender(); },
        };
    }

    /// <summary>
    /// Without a trigger the count starts at the first frame, and PicturesBefore = -1 skips one
    /// interval: the pictures show 3.3, 6.6 and so on to 19.8 seconds.
    /// </summary>
    static Film Whole(string name, BattleSetup setup) =>
        new("hud-" + name, setup with { Auto = true }) { Interval = 3.3f, PicturesBefore = -1, Pictures = 6 };

    static Film Aimed(string name, float tap) => new("hud-" + name, CreateMatch(EBattleType.Altar))
    {
        Trigger = static e => e is { Kind: SkillCalled, Unit.IsMyTeam: true }, Interval = 0.3f, PicturesBefore = 1,
        OnFrame = battle =>
        {
            // Until the circle is open and past the mark, each frame clicks the skill of the
            // second creature in the lineup; after that it taps. With 0.3, the tap comes on the
            // first frame whose progress is above 0.3.
            if (battle.SkillUse.Circle.IsOpen && battle.SkillUse.Circle.Progress > tap)
                battle.Controls.OnClickSpirit();
            else battle.Controls.ClickActiveSkill(battle.Mine.Lineup[1]);
        },
    };
}
