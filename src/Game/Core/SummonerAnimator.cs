using Engine;
using Engine.Models;

namespace Game;

public enum SummonerAnimationType { idle, Move, Cheer, Victory, Lose, Summon, Lobby, walk }

/// <summary>Plays a summoner's clips by type. Belongs on the model's node; does nothing without clips.</summary>
public sealed class SummonerAnimator : Component
{
    static readonly string[] names =
        ["anim_idle", "anim_run", "anim_cheer", "anim_victory", "anim_lose", "anim_summons", "anim_lobby", "anim_walk"];

    Animator _animator = null!;

    protected override void OnCreate() => _animator = Node.GetOrAdd<Animator>();

    public static string GetAnimName(SummonerAnimationType type) => names[(int)type];

    /// <summary>Plays an animation. If several are requested in one frame, the last one plays.</summary>
    public void PlayAnimation(SummonerAnimationType type) => _animator.SetTrigger(GetAnimName(type));
    public bool IsCurrentPlay(SummonerAnimationType type) =>
        _animator.Clip(GetAnimName(type)) is { } clip && _animator.IsPlaying(clip.Name);
    public float GetAnimLength(SummonerAnimationType type) => _animator.Length(GetAnimName(type));
}

/// <summary>Shows one of a summoner's two weapons in its hand.</summary>
public sealed class SummonerWeapon : Component
{
    public enum eWeaponType { Default, Summon }

    const string Hand = "FXDummy_weapon_01";

    Node? _weaponDefault, _weaponSummon;

    /// <summary>Loads both weapons by the names of their models. An empty name means no weapon.</summary>
    public void Init(string weaponDefault, string weaponSummon)
    {
        var hand = Node.FindBelow(Hand) ?? Node;
        _weaponDefault = ResourceManager.LoadWeapon(weaponDefault, hand);
        _weaponSummon = ResourceManager.LoadWeapon(weaponSummon, hand);
        ChangeWeapon(eWeaponType.Default);
    }

    public void ChangeWeapon(eWeaponType type)
    {
        if (_weaponDefault != null) _weaponDefault.SetActive(type == eWeaponType.Default);
        if (_weaponSummon != null) _weaponSummon.SetActive(type == eWeaponType.Summon);
    }
}
