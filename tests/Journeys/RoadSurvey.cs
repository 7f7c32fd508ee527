using Desktop;
using Engine;
using Game;
using Raylib_cs;

namespace Tests.Journeys;

/// <summary>
/// Measures the lessons of a new player for <c>./workbench road</c>: taps, words and time until each of their great moments, for a reader
/// of 200 words a minute who needs 0.8 s a tap, and lets the tales turn their own pages. Taps that cheer, walk or fight are play and do
/// not count. Draws what each tap saw.
/// </summary>
public sealed class RoadSurvey : AtSchool
{
    const float SecondsPerWord = 0.3f, SecondsPerTap = 0.8f;
    const int Columns = 14, Width = 270, Height = 480, Gap = 6;

    static readonly string? language = Environment.GetEnvironmentVariable("ROAD");

    readonly List<Image> pictures = [];
    readonly HashSet<string> read = [], seen = [];
    int taps, words, told;
    double played;

    [Fact]
    public void Taps_words_and_time()
    {
        if (language is null) return;
        Begin(language == "ko" ? Language.Korean : Language.English, named: true, global::Server.Lessons.All);
        using var window = new GameWindow(540, 960, visible: false);
        Player.Stepped += () => played += Player.FrameDelta;
        Restart();
        Until("first skill", static () => Lesson?.m_nTutorialStep > 5);
        Until("first catch", static () => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] > 1);
        Until("first own stage", static () => Stage.SceneName == "Scene_Game" && Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] > 5);
        Until("hill won", static () => Progress.m_nTutorialStep[(int)ETutorialType.NewBrakkaGo_1] >= UIBrakkaGOTutorial.HillWon);
        Until("free",
            static () =>
                Stage.SceneName == "Scene_BrakkaAttack"
                    && BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter);
        RunFor(1);
        Take();
        Save();

        void Until(string what, Func<bool> reached)
        {
            Follow(reached, meanwhile: () =>
            {
                string moment =
                    $"{Stage.SceneName} {Lesson?.Track.Progress} {Lesson?.m_nTutorialStep} {Listen()} {Screens.GetCurrentPage()} {Screens.IsAnyPopupOpen}";
                bool isNew = seen.Add(moment); // a tap that was too early is repeated
                if (isNew) Take();
                bool isTale = Stage.Find<Prologue>() != null;
                if (isTale) RunFor(0.5f);
                else if (isNew && !IsPlay) taps++;
                return isTale;
            });
            var time = TimeSpan.FromSeconds(played + (words - told) * SecondsPerWord + taps * SecondsPerTap);
            TestContext.Current.TestOutputHelper!.WriteLine($"{what,-16} {time:m\\:ss} {taps,4} taps {words,5} words");
        }

        void Take()
        {
            window.DrawWhole();
            var picture = window.TakePicture();
            Raylib.ImageResize(ref picture, Width, Height);
            pictures.Add(picture);
        }
    }

    /// <summary>The pointer is free: the player walks, fights or cheers.</summary>
    static bool IsPlay => Stage.Find("Beside") == null && !Screens.IsAnyPopupOpen;

    /// <summary>What somebody says, or a tale tells. Each counts once.</summary>
    string Listen()
    {
        var texts = Stage.FindAll<Speech>().Cast<Component>().Concat(Stage.FindAll<Prologue>())
            .SelectMany(static one => one.Node.GetAllInChildren<Label>()).Select(static label => label.Text).ToList();
        foreach (string text in texts.Where(read.Add))
        {
            int length = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length;
            words += length;
            if (Stage.Find<Prologue>() != null) told += length; // its pages wait for the reader
        }
        return string.Join(' ', texts);
    }

    void Save()
    {
        int rows = (pictures.Count + Columns - 1) / Columns;
        var sheet = Raylib.GenImageColor(Columns * (Width + Gap), rows * (Height + Gap), Color.White);
        foreach (var (i, picture) in pictures.Index())
        {
            Raylib.ImageDraw(ref sheet, picture, new(0, 0, Width, Height),
                new(i % Columns * (Width + Gap), i / Columns * (Height + Gap), Width, Height), Color.White);
            Raylib.UnloadImage(picture);
        }
        GameWindow.Save(sheet, Path.Combine(Play.ContentFolder, $"../gallery/road-{language}.png"));
    }
}
