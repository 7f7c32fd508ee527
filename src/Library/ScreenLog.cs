/*
 * Collects log lines and rebuilds the label's text from them on every update, while each line's
 * remaining time runs down.
 */
using Engine;

namespace QizoUtilities;

public sealed class LogString(string log)
{
    public const float defaultTime = 6;
    public string log = log;
    public float remainTime = defaultTime;
}

/// <summary>Shows lines of text on the screen, each for 6 seconds.</summary>
public sealed class ScreenLog : Component
{
    [Linked] public Label logGUI = null!;

    readonly List<LogString> logList = [], logBackUp = [];

    public void ShowLog(object log) => logList.Add(new(log.ToString() ?? ""));

    protected override void OnUpdate()
    {
        // Built before the times are reduced, so a line that expires now is still shown until the
        // next update.
        logGUI.Text = logList.Count == 0 ? "" : string.Concat(logList.Select(entry => entry.log + "\n"));
        for (int i = 0; i < logList.Count; i++)
        {
            var entry = logList[i];
            entry.remainTime -= Clock.Delta;
            if (entry.remainTime >= 0) continue;
            logBackUp.Add(entry);
            // Stepping back keeps the entry that moves into this index from being skipped.
            logList.RemoveAt(i--);
        }
    }
}
