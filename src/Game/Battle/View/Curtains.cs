using Engine;
using static Game.BattleEventKind;
using static Game.GameSoundManager;

namespace Game;

/// <summary>How a round opens and closes: the player's units come and go in rings of light, and the winners jump one after another.</summary>
public sealed class Curtains : Component
{
    const float Breath = 0.35f, CheersApart = 0.12f, UntilResult = 4.5f;

    static BattleView View => BattleView.Instance;

    protected override void OnCreate()
    {
        View.Shown += Show;
        View.Begins += StopAllRoutines;
    }

    void Show(BattleEvent e, UnitPicture? unit)
    {
        switch (e.Kind)
        {
            case Arrives:
                View.Effects.Play("ef_teleport_in_001", unit!.Feet, 1.9f);
                BattleSounds.Play(GameSound.ef_teleport_2);
                break;
            case Leaves:
                View.Effects.Play("ef_teleport_out_001", unit!.Feet, 1.9f);
                BattleSounds.Play(GameSound.ef_teleport_1);
                break;
            case RoundBegins: BattleSounds.RoundBegins(); break;
            case RoundEnds:
                BattleSounds.RoundEnds();
                StartRoutine(Cheer(isMine: e.Name == nameof(eWinType.win)));
                break;
        }
    }

    static IEnumerator<Wait> Cheer(bool isMine)
    {
        yield return Wait.Seconds(Breath);
        foreach (var winner in View.Pictures.Where(picture => picture.IsStanding && picture.Unit.IsMyTeam == isMine).ToList())
        {
            winner.Act(RorazAnimationType.win, seconds: isMine ? UntilResult : null);
            if (isMine) View.Effects.Play("ef_battle_cheer", winner);
            yield return Wait.Seconds(CheersApart);
        }
    }
}
