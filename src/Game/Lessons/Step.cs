using Engine;

namespace Game;

/// <summary>A lesson from its first step to its last.</summary>
/// <param name="Progress">The stored progress that says where it goes on.</param>
public sealed record Track(ETutorialType Progress, Step[] Steps)
{
    /// <summary>Its dialogues offer to skip all lessons of the road.</summary>
    public bool MaySkip { get; init; } = true;

    /// <summary>The last <see cref="Step.From"/> that so much progress has reached, or the beginning.</summary>
    public int StepAt(int progress) => Math.Max(0, Array.FindLastIndex(Steps, step => step.Reached <= progress));
}

/// <summary>One step of a lesson: what is done on entering it, what is said and lit, what a tap does, and when it is over.</summary>
public sealed record Step
{
    internal Action? Enter, Tapped, Restore;
    internal Func<IEnumerator<Wait>>? Script;
    internal Func<Node?>? Target, Subject;
    internal Func<bool>? IsOver, IsNeedless;
    internal int Dialogue, Prologue;
    internal string Stage = "";
    internal int? Reached;
    internal float Height;
    internal bool WantsTap, IsOpen, IsBright, IsFrozen;

    internal bool HasWords => Dialogue != 0 || Prologue != 0;
    /// <summary>Has nothing to wait for.</summary>
    internal bool IsInstant => !HasWords && !WantsTap && IsOver is null && Script is null;

    // ---- kinds

    /// <summary>The lines from this key on, one a tap.</summary>
    public static Step Say(int dialogue) => new() { Dialogue = dialogue };

    /// <summary>A title, and the texts after it as the pages of a picture book.</summary>
    /// <param name="stage">The template that plays the pictures.</param>
    public static Step Tell(int title, string stage) => new() { Prologue = title, Stage = stage };

    /// <summary>
    /// Light and finger on a widget or on something in the world. The target is asked for in every frame and may come
    /// late.
    /// </summary>
    /// <param name="instead">What the tap does; without it the widget itself is pressed.</param>
    public static Step Tap(Func<Node?> target, Action? instead = null) => new() { Target = target, WantsTap = true, Tapped = instead };

    /// <summary>What <see cref="Spot.On"/> finds.</summary>
    public static Step Tap(EUIPage page, string name, Action? instead = null) => Tap(() => Spot.On(page, name), instead);

    public static Step Do(Action action) => new() { Enter = action };

    /// <summary>Shows nothing and keeps the pointer from the game until <paramref name="over"/> holds.</summary>
    public static Step Await(Func<bool> over) => new() { IsOver = over };

    /// <summary>Lasts as long as a routine does.</summary>
    public static Step Run(Func<IEnumerator<Wait>> script) => new() { Script = script };

    public static Step Pause(float seconds) => Run(() => ((IEnumerable<Wait>)[Wait.RealSeconds(seconds)]).GetEnumerator());

    public static Step Report(ETutorialType track, int progress) => Do(() => NetLogin.Report(track, progress));

    /// <summary>Whoever comes back with this progress goes on here.</summary>
    /// <param name="restore">Sets the scene as the earlier steps would have left it. Runs only for those who come back.</param>
    public static Step From(int progress, Action? restore = null) => new() { Reached = progress, Restore = restore };

    // ---- refinements

    /// <summary>Done on entering the step.</summary>
    public Step After(Action enter) => this with { Enter = Enter + enter };

    /// <summary>Words for a tap: their last line stays with the finger.</summary>
    public Step Saying(int dialogue) => this with { Dialogue = dialogue };

    /// <summary>Lights what the step is about, without asking for a tap on it.</summary>
    public Step Showing(Func<Node?> target) => this with { Target = target };

    /// <summary>What its words are about: the speaker stands clear of it.</summary>
    public Step About(Func<Node?> subject) => this with { Subject = subject };

    /// <summary>The same for what <see cref="Spot.On"/> finds.</summary>
    public Step About(EUIPage page, string name) => About(() => Spot.On(page, name));

    /// <summary>For a target in the world: how high over its feet the light falls.</summary>
    public Step Above(float height) => this with { Height = height };

    /// <summary>Only this ends the step; a tap that did not bring it about is asked for again.</summary>
    public Step Until(Func<bool> over) => this with { IsOver = over };

    /// <summary>Left out when this holds as its turn comes.</summary>
    public Step Unless(Func<bool> needless) => this with { IsNeedless = needless };

    /// <summary>The pointer reaches the game, and nothing is dimmed: for walking, or a popup that closes in its own time.</summary>
    public Step Open() => this with { IsOpen = true };

    /// <summary>What lies behind the speakers is not dimmed.</summary>
    public Step Bright() => this with { IsBright = true };

    /// <summary>Game time stands still.</summary>
    public Step Frozen() => this with { IsFrozen = true };
}
