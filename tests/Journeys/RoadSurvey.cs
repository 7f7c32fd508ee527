using Desktop;
using Engine;
using Game;
using Raylib_cs;

namespace Tests.Journeys;

/// <summary>
/// Measures the lessons of a new player for <c>./workbench road</c>: the taps, words and time up to each milestone.
/// Assumes 200 words per minute and 0.8 s per tap, and lets the stories turn their pages automatically. Taps that
/// cheer, walk or fight do not count, as they are part of the game. Saves an image of the screen before each tap.
/// </summary>
public sealed class RoadSurvey : InTheLessons
{
    const float SecondsPerWord = 0.3f, SecondsPerTap = 0.8f;
    const int Columns = 14, Width = 270, Height = 480, Gap = 6;

    static readonly string? language = Environment.GetEnvironmentVariable("ROAD");

    readonly List<Image> pictures = [];
    readonly HashSet<string> readTexts = [], moments = [];
    int taps, words;
    /// <summary>The words of stories. The time to read them is already in <see cref="played"/>.</summary>
    int storyWords;
    /// <summary>The game's own time in seconds.</summary>
    double played;

    [Fact]
    public void Measures_taps_words_and_time()
    {
        if (language is null) return;
        Begin(language == "ko" ? Language.Korean : Language.English, named: true, global::Server.Lessons.All);
        using var window = new GameWindow(540, 960, visible: false);
        Player.Stepped += () => played += Player.FrameDelta;
        Restart();
        Until("first skill", static () => Lesson?.m_nTutorialStep > 5);
        Until("first catch", static () => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] > 1);
        Until("first own stage", static () =>
            Stage.SceneName == "Scene_Game" && Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] > 5);
        Until("hill won", static () =>
            Progress.m_nTutorialStep[(int)ETutorialType.NewBrakkaGo_1] >= UIBrakkaGOTutorial.HillWon);
        Until("free", static () => Stage.SceneName == "Scene_BrakkaAttack"
            && BrakkaAttackContainer.Instance.fieldState == BrakkaAttackContainer.FieldState.Area_Enter);
        RunFor(1);
        TakeScreenshot();
        SaveScreenshots();

        void Until(string milestone, Func<bool> reached)
        {
            FollowLessons(reached, meanwhile: () =>
            {
                string moment = $"{Stage.SceneName} {Lesson?.Plan.Progress} {Lesson?.m_nTutorialStep} {ReadTexts()} "
                    + $"{Screens.GetCurrentPage()} {Screens.IsAnyPopupOpen}";
                bool isNew = moments.Add(moment); // a tap that came too early is repeated
                if (isNew) TakeScreenshot();
                bool isStory = Stage.Find<Prologue>() != null;
                if (isStory) RunFor(0.5f);
                else if (isNew && !IsPlaying) taps++;
                return isStory;
            });
            var time = TimeSpan.FromSeconds(played + (words - storyWords) * SecondsPerWord + taps * SecondsPerTap);
            TestContext.Current.TestOutputHelper!
                .WriteLine($"{milestone,-16} {time:m\\:ss} {taps,4} taps {words,5} words");
        }

        void TakeScreenshot()
        {
            window.DrawWhole();
            var picture = window.TakePicture();
            Raylib.ImageResize(ref picture, Width, Height);
            pictures.Add(picture);
        }
    }

    /// <summary>True if input reaches the game: the player walks, fights or cheers.</summary>
    static bool IsPlaying => Stage.Find("Beside") == null && !Screens.IsAnyPopupOpen;

    /// <summary>Returns the texts of dialogue and story on the screen. Counts the words of each once.</summary>
    string ReadTexts()
    {
        var texts = Stage.FindAll<Speech>().Cast<Component>().Concat(Stage.FindAll<Prologue>())
            .SelectMany(static one => one.Node.GetAllInChildren<Label>()).Select(static label => label.Text).ToList();
        foreach (string text in texts.Where(readTexts.Add))
        {
            int length = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length;
            words += length;
            if (Stage.Find<Prologue>() != null) storyWords += length; // the pages stay long enough to be read
        }
        return string.Join(' ', texts);
    }

    void SaveScreenshots()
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
