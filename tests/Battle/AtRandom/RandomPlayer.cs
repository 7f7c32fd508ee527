using Game;

namespace Tests.Battle.AtRandom;

/// <summary>A player who presses controls at random, at a low, high or changing frame rate.</summary>
sealed class RandomPlayer(int seed, BattleManager battle)
{
    readonly Random random = new(~seed); // not the numbers that have created the battle
    readonly float frameTime = (seed % 8) switch { 0 => 1 / 60f, 1 or 2 => 1 / 30f, _ => 1 / 12f };

    /// <summary>Presses a random control, or none, and returns the length of the next frame in seconds.</summary>
    public float Play()
    {
        var controls = battle.Controls;
        if (battle.TimeScaler.IsPaused)
        {
            battle.TimeScaler.IsPaused = !Every(0.5f);
            if (!battle.TimeScaler.IsPaused && random.Next(10) == 0) battle.SurrenderBattle();
        }
        else if (Every(1) && battle.Mine.Lineup is { Count: > 0 } units)
            controls.ClickActiveSkill(units[random.Next(units.Count)]);
        else if (Every(0.7f)) controls.OnClickSpirit();
        else if (Every(30)) controls.Autobattle();
        else if (Every(30)) controls.OnClickSpeedBtn();
        else if (Every(10)) controls.OnEventSlider(0.15f + random.NextSingle());
        else if (Every(40)) battle.TimeScaler.IsPaused = controls.MayOpenMenu;
        return Every(3) ? random.NextSingle() / 10 : frameTime;
    }

    /// <summary>Returns true at random, on average once in the given number of seconds.</summary>
    bool Every(float seconds) => random.NextSingle() < frameTime / seconds;
}
