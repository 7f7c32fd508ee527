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
    public void The_data_finds_a_free_creature_a_master_and_a_ranker()
    {
        Rows(new table_roraz.Data.Values { _key = 5, _base_roraz = 122 });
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
    public void Any_summoner_but_one_who_has_a_face()
    {
        Rows(new table_character.Data.Values { _key = 1, _icon = "a" }, new() { _key = 2, _icon = "" }, new() { _key = 3, _icon = "c" });
        Assert.All(Enumerable.Range(0, 20), static _ => Assert.Equal(3, DataLookups.GetRandomSummoner(1)!._key));
    }

    [Fact]
    public void A_battle_tells_the_shots_of_a_side()
    {
        var mine = Mine(-3);
        foreach (var thrower in (Roraz[])[mine, Theirs(3), mine]) Battle.ProjectileManager.ThrowProjectile(thrower, new(""));
        Assert.Equal([1, 3], Battle.ProjectileManager.GetProjectiles(ePlayerType._1).Select(static shot => shot.Number));
        Assert.Null(mine.GetDebuffUnitByName("buff_stun"));
    }

    [Fact]
    public void All_music_follows_a_new_volume_and_all_effects_another_tempo()
    {
        AudioSource.ClipLength = static _ => 9;
        int volume = 30;
        GameSoundManager.Options = () => (true, volume, true, volume);
        var sounds = GameSoundManager.Instance;
        sounds.PlayMusic(GameSoundManager.GameMusic.bgm_lobby, 1);
        sounds.PlaySFX(GameSoundManager.GameSound.ef_coin);
        volume = 10;
        sounds.ChangeMusicVolume();
        sounds.ChangeEffectVolume();
        sounds.SetEffectTempo(0.5f);
        Assert.All(AudioSource.All, static source => Assert.Equal(0.1f, source.Volume, 0.001f));
        Assert.Equal([1, 1.5f], AudioSource.All.Select(static source => source.Pitch));
    }

    [Fact]
    public void A_second_camera_follows_whoever_uses_a_skill()
    {
        var rig = new Node("rig").Add<ActionCameraControl>();
        var camera = rig.Add<Camera>();
        var star = Mine(-3);
        Seconds(1);
        Assert.Equal((0, 960), (rig.Node.Position.X, camera.Size));
        Battle.FocusOnSkillTarget(star);
        Seconds(4);
        Assert.Equal(-3, rig.Node.Position.X, 0.1f);
        Assert.Equal(2, camera.Size, 0.1f);
    }
}
