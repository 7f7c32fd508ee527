using Engine;
using Game;
using Raylib_cs;

namespace Workbench;

/// <summary>Runs the battles of the films, and draws their strips into the gallery's folder "battle".</summary>
static class FilmGallery
{
    const string Folder = "battle/";
    const float Timeout = 200;
    const int Gap = 4, Caption = 24;

    /// <returns>A message for each film whose event did not occur.</returns>
    public static List<string> Draw(GameWindow window, string wanted, string folder)
    {
        List<string> errors = [];
        // the films cannot be listed before the game has loaded its tables
        if (!Folder.Contains(wanted, StringComparison.OrdinalIgnoreCase)
            && !wanted.StartsWith(Folder, StringComparison.OrdinalIgnoreCase))
        {
            return errors;
        }
        Stage.Reset();
        using var harness = new GameHarness(static seconds => Stage.Step(seconds));
        foreach (var film in Films.Everything.Where(film => (Folder + film.Name).Contains(wanted, StringComparison.OrdinalIgnoreCase)))
        {
            Enter(film, harness);
            UIManager.Instance.HideUI(EUIPage.UILobbyTutorial); // a lesson would stop the battle and wait for a tap
            if (Shoot(film, window, harness) is { } pictures)
                GameWindow.Save(CreateSheet(pictures, film.Crop, i => (i - film.PicturesBefore) * film.Interval),
                    Path.Combine(folder, Folder, film.Name + ".png"));
            else errors.Add($"{Folder}{film.Name}: its event did not occur");
        }
        return errors;
    }

    static void Enter(Film film, GameHarness harness)
    {
        if (Scene_Game.Instance is { } scene && scene.IsShowMsgBox())
        {
            Stage.Find<Panel_MessageDialog>()!.Click_Cancel(); // the offer of a revival would cover this film too
            harness.EnterLobby();
        }
        if (film.Request is null) harness.EnterBattle(film.Setup);
        else
        {
            harness.EnterLobby();
            film.Request();
            harness.Until(static () => BattleManager.Existing != null);
            harness.Step();
        }
    }

    static List<Image>? Shoot(Film film, GameWindow window, GameHarness harness)
    {
        bool hasOccurred = film.Trigger is null;
        BattleView.Instance.Shown += Watch;
        var pictures = Shoot(window, Step, () => hasOccurred, film.Interval, film.PicturesBefore, film.Pictures);
        if (BattleView.Existing is { } view) view.Shown -= Watch;
        return pictures;

        void Watch(BattleEvent e, UnitView? unit) => hasOccurred |= film.Trigger?.Invoke(e) == true;

        void Step()
        {
            if (BattleManager.Existing is { } battle) film.OnFrame?.Invoke(battle);
            harness.Step();
        }
    }

    /// <summary>
    /// Takes pictures before and after the moment at which <paramref name="hasOccurred"/> becomes true.
    /// </summary>
    /// <param name="seconds">The interval between two pictures.</param>
    /// <param name="before">See <see cref="Film.PicturesBefore"/>.</param>
    /// <returns>Null if that does not happen within 200 seconds of play.</returns>
    public static List<Image>? Shoot(
        GameWindow window, Action step, Func<bool> hasOccurred, float seconds, int before, int count)
    {
        List<Image> pictures = [];
        int interval = Math.Max(1, (int)MathF.Round(seconds / GameHarness.FrameSeconds));
        for (int frame = 0; !hasOccurred(); frame++)
        {
            if (frame * GameHarness.FrameSeconds > Timeout)
            {
                pictures.ForEach(Raylib.UnloadImage);
                return null;
            }
            if (before > 0 && frame % interval == 0)
            {
                Take();
                if (pictures.Count > before) DropFirst();
            }
            StepFrames(1);
        }
        StepFrames(interval * -before);
        for (; pictures.Count < count; StepFrames(interval)) Take();
        return pictures;

        void StepFrames(int frames)
        {
            for (; frames > 0; frames--) step();
        }

        void Take()
        {
            window.DrawWhole();
            pictures.Add(window.TakePicture());
        }

        void DropFirst()
        {
            Raylib.UnloadImage(pictures[0]);
            pictures.RemoveAt(0);
        }
    }

    /// <param name="moment">Returns the time of a picture in seconds, by its index.</param>
    public static Image CreateSheet(List<Image> pictures, Crop crop, Func<int, float> moment)
    {
        int width = pictures[0].Width;
        int height = pictures[0].Height;
        var part = crop is Crop.Field or Crop.Strip
            ? new Rectangle(0, height * 0.27f, width, height * 0.47f)
            : new(0, 0, width, height);
        float scale = crop switch { Crop.Small => 0.5f, Crop.Strip => 0.6f, _ => 1 };
        width = (int)(width * scale);
        height = (int)(part.Height * scale);
        int columns = Math.Min(pictures.Count, scale < 1 ? 6 : 3);
        int rows = (pictures.Count + columns - 1) / columns;
        var sheet = Raylib.GenImageColor(columns * (width + Gap) - Gap, rows * (height + Caption),
            new Color(0x1E, 0x23, 0x40));
        foreach (var (i, picture) in pictures.Index())
        {
            int x = i % columns * (width + Gap);
            int y = i / columns * (height + Caption);
            Raylib.ImageDraw(ref sheet, picture, part with { Height = (int)part.Height }, new(x, y, width, height),
                Color.White);
            Raylib.ImageDrawText(ref sheet, $"{moment(i):0.00} s", x + 8, y + height + 2, 20, Color.White);
            Raylib.UnloadImage(picture);
        }
        return sheet;
    }
}
