using Engine;

namespace Game;

/// <summary>A lesson: a list of steps, which <see cref="UILobbyTutorial"/> runs in order.</summary>
/// <param name="Progress">The type of the stored progress with which the lesson resumes.</param>
public sealed record LessonPlan(ETutorialType Progress, Step[] Steps)
{
    /// <summary>True if its dialogues offer to skip all main lessons.</summary>
    public bool MaySkip { get; init; } = true;

    /// <summary>Returns the index of the last <see cref="Step.From"/> reached with this progress, or 0.</summary>
    public int StepAt(int progress) =>
        Math.Max(0, Array.FindLastIndex(Steps, step => step.ResumeProgress <= progress));
}

/// <summary>
/// One step of a lesson: what happens at its start, what is said and highlighted, what a tap does, and when it is
/// over.
/// </summary>
public sealed record Step
{
    internal Action? Enter, Tapped, Restore;
    internal Func<IEnumerator<Wait>>? Script;
    internal Func<Node?>? Target, Subject;
    internal Func<bool>? IsOver, ShouldSkip;
    internal int Dialogue, Prologue;
    internal string Stage = "";
    internal int? ResumeProgress;
    internal float Height;
    internal bool WantsTap, IsInteractive, IsBright, IsFrozen;

    internal bool HasText => Dialogue != 0 || Prologue != 0;
    /// <summary>True if there is nothing to wait for.</summary>
    internal bool IsInstant => !HasText && !WantsTap && IsOver is null && Script is null;

    // ---- kinds

    /// <summary>Shows a dialogue: the lines from this key on, one per tap.</summary>
    public static Step Say(int dialogue) => new() { Dialogue = dialogue };

    /// <summary>Tells a story: a title, and the texts after it as the pages of a picture book.</summary>
    /// <param name="stage">The template that acts out the pages.</param>
    public static Step Tell(int title, string stage) => new() { Prologue = title, Stage = stage };

    /// <summary>
    /// Highlights a widget or something in the world, and waits for a tap on it. The target is looked up in every
    /// frame, so it may appear later.
    /// </summary>
    /// <param name="instead">What the tap does; null to press the widget itself.</param>
    public static Step Tap(Func<Node?> target, Action? instead = null) =>
        new() { Target = target, WantsTap = true, Tapped = instead };

    /// <summary>Waits for a tap on what <see cref="Spot.FindNode"/> finds.</summary>
    public static Step Tap(EUIPage page, string name, Action? instead = null) =>
        Tap(() => Spot.FindNode(page, name), instead);

    public static Step Do(Action action) => new() { Enter = action };

    /// <summary>Shows nothing, and blocks the player's input until <paramref name="over"/> returns true.</summary>
    public static Step Await(Func<bool> over) => new() { IsOver = over };

    /// <summary>Runs a coroutine, and ends with it.</summary>
    public static Step Run(Func<IEnumerator<Wait>> script) => new() { Script = script };

    public static Step Pause(float seconds) =>
        Run(() => ((IEnumerable<Wait>)[Wait.RealSeconds(seconds)]).GetEnumerator());

    /// <summary>Reports the progress to the server, which stores it.</summary>
    public static Step Report(ETutorialType type, int progress) => Do(() => NetLogin.Report(type, progress));

    /// <summary>A player who returns with this progress resumes the lesson here.</summary>
    /// <param name="restore">Sets the scene up as earlier steps leave it, if the lesson resumes here.</param>
    public static Step From(int progress, Action? restore = null) =>
        new() { ResumeProgress = progress, Restore = restore };

    // ---- refinements

    /// <summary>Adds an action that runs at the start of the step.</summary>
    public Step OnEnter(Action enter) => this with { Enter = Enter + enter };

    /// <summary>Adds a dialogue. With a tap, its last line stays until the player has tapped the target.</summary>
    public Step Saying(int dialogue) => this with { Dialogue = dialogue };

    /// <summary>Highlights something without asking for a tap on it.</summary>
    public Step Showing(Func<Node?> target) => this with { Target = target };

    /// <summary>Sets what the dialogue is about: the speakers and their text do not cover it.</summary>
    public Step About(Func<Node?> subject) => this with { Subject = subject };

    /// <summary>Sets what the dialogue is about, as <see cref="Spot.FindNode"/> finds it.</summary>
    public Step About(EUIPage page, string name) => About(() => Spot.FindNode(page, name));

    /// <summary>For a target in the world: sets the height of the highlight above its feet.</summary>
    public Step Above(float height) => this with { Height = height };

    /// <summary>Ends the step when this returns true, or after three taps without that effect.</summary>
    public Step Until(Func<bool> over) => this with { IsOver = over };

    /// <summary>Skips the step if this returns true when its turn comes.</summary>
    public Step Unless(Func<bool> needless) => this with { ShouldSkip = needless };

    /// <summary>Lets input reach the game and does not dim it: for walking, or while a popup is open.</summary>
    public Step Interactive() => this with { IsInteractive = true };

    /// <summary>Does not dim the screen behind the speakers.</summary>
    public Step Bright() => this with { IsBright = true };

    /// <summary>Pauses the game's time.</summary>
    public Step Frozen() => this with { IsFrozen = true };
}
