/*
 * Tests lookups by id, projectile lists, sound settings and the skill camera against game data
 * that the tests add themselves. BattlefieldTest supplies the battle and the helpers for rows and
 * units. Several lookups have near misses beside the right entry, so returning just any entry
 * would fail.
 */
using Engine;
using Game;
using Library;
using QZO.TBL;
using QizoUtilities;
using Tests.Battle;

namespace Tests.Library;

public sealed class LookupTests : BattlefieldTest
{
    [Fact]
    public void Monsters_castellans_and_ranked_players_are_found_by_id()
    {
        // Three units share base 122. Number 1 gets a place in one deck and 3 is marked as in
        // another, so only 2 is unused; base 133 has no units.
        AddRows(new table_roraz.Data.Values { _key = 5, _base_roraz = 122 });
        for (int sid = 1; sid <= 3; sid++) Data.AddInvenRoraz(new() { sid = sid, roraz_key = 5 });
        Data.GetInvenRoraz(1)!.m_nBrakkaDeckIndex = 2;
        Data.GetInvenRoraz(3)!.m_bInsertDeck = true;
        Data.GetCastellanList().Add(new(new() { account_sid = 7 }));
        Data.GetBrakkaRankingList().Add(new() { nSid = 8 });
        Assert.Equal(2, Data.GetInvenNotUseRoraz(122)!.m_nSID);
        Assert.Null(Data.GetInvenNotUseRoraz(133));
        Assert.Equal((7, 8), (Data.FindCastellan(7)!.nSID, Data.FindBrakkaRanker(8)!.nSid));
        Assert.Null(Data.FindCastellan(8));
        Assert.Empty(Data.GetSameKeyItemList(EItemCategory.Item, 5));
    }

    [Fact]
    public void A_random_summoner_has_an_icon_and_is_not_the_excluded_one()
    {
        AddRows(new table_character.Data.Values { _key = 1, _icon = "a" }, new() { _key = 2, _icon = "" },
            new() { _key = 3, _icon = "c" });
        // 1 is excluded and 2 has no icon, so 3 remains. Twenty draws make a wrong random choice
        // likely to show.
        Assert.All(Enumerable.Range(0, 20), static _ => Assert.Equal(3, DataLookups.GetRandomSummoner(1)!._key));
    }

    [Fact]
    public void The_projectiles_of_one_side_can_be_listed()
    {
        var mine = AddAlly(-3);
        foreach (var thrower in (Roraz[])[mine, AddEnemy(3), mine])
            Battle.ProjectileManager.ThrowProjectile(thrower, new(""));
        // Numbers follow the order of throwing, and the enemy's shot took 2.
        Assert.Equal([1, 3],
            Battle.ProjectileManager.GetProjectiles(ePlayerType._1).Select(static shot => shot.Number));
        Assert.Null(mine.GetDebuffUnitByName("buff_stun"));
    }

    [Fact]
    public void A_changed_volume_or_tempo_applies_to_sounds_that_are_playing()
    {
        AudioSource.ClipLength = static _ => 9;
        int volume = 30;
        // The options read the variable whenever they are asked, so setting it to 10 changes them.
        // The Change calls then carry the new value to the playing sources, where 10 becomes 0.1.
        GameSoundManager.Options = () => (true, volume, true, volume);
        var sounds = GameSoundManager.Instance;
        sounds.PlayMusic(GameSoundManager.GameMusic.bgm_lobby, 1);
        sounds.PlaySFX(GameSoundManager.GameSound.ef_coin);
        volume = 10;
        sounds.ChangeMusicVolume();
        sounds.ChangeEffectVolume();
        sounds.SetEffectTempo(0.5f);
        Assert.All(AudioSource.All, static source => Assert.Equal(0.1f, source.Volume, 0.001f));
        // A tempo of 0.5 is added to the normal pitch of 1 for the effect, and the music is left
        // alone.
        Assert.Equal([1, 1.5f], AudioSource.All.Select(static source => source.Pitch));
    }

    [Fact]
    public void The_close_up_camera_follows_the_unit_that_uses_a_skill()
    {
        var rig = new Node("rig").Add<ActionCameraControl>();
        var camera = rig.Add<Camera>();
        var caster = AddAlly(-3);
        // Without a focus the camera rests at x = 0 with size 960; the four seconds below give it
        // time to reach the caster at -3.
        Seconds(1);
        Assert.Equal((0, 960), (rig.Node.Position.X, camera.Size));
        Battle.FocusOnSkillTarget(caster);
        Seconds(4);
        Assert.Equal(-3, rig.Node.Position.X, 0.1f);
        Assert.Equal(2, camera.Size, 0.1f);
    }
}
