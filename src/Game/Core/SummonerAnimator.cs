using Engine;
using Engine.Models;

namespace Game;

public enum SummonerAnimationType { idle, Move, Cheer, Victory, Lose, Summon, Lobby, walk }

/// <summary>Plays the clips of a summoner by type. It is added to the model's node; on a model without clips it does nothing.</summary>
public sealed class SummonerAnimator : Component
{
    static readonly string[] names =
        ["anim_idle", "anim_run", "anim_cheer", "anim_victory", "anim_lose", "anim_summons", "anim_lobby", "anim_walk"];

    Animator _animator = null!;

    protected override void OnCreate() => _animator = Node.GetOrAdd<Animator>();

    public static string GetAnimName(SummonerAnimationType type) => names[(int)type];

    /// <summary>Of several asked for in one frame, the last plays.</summary>
    public void PlayAnimation(SummonerAnimationType type) => _animator.SetTrigger(GetAnimName(type));
    public bool IsCurrentPlay(SummonerAnimationType type) =>
        _animator.Clip(GetAnimName(type)) is { } clip && _animator.IsPlaying(clip.Name);
    public float GetAnimLength(SummonerAnimationType type) => _animator.Length(GetAnimName(type));
}

/// <summary>Shows either of a summoner's two weapons in the hand.</summary>
public sealed class SummonerWeapon : Component
{
    public enum eWeaponType { Default, Summon }

    const string Hand = "FXDummy_weapon_01";

    Node? _weaponDefault, _weaponSummon;

    /// <summary>By the names of their models; an empty one is no weapon.</summary>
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
