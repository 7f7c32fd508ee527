using Engine;
using Game;
using Raylib_cs;

namespace Workbench;

/// <summary>Fights the battles of the films, and draws their strips into the gallery's folder "battle".</summary>
static class FilmGallery
{
    const string Folder = "battle/";
    const float Patience = 200;
    const int Gap = 4, Caption = 24;

    /// <returns>What went wrong.</returns>
    public static List<string> Draw(GameWindow window, string wanted, string folder)
    {
        List<string> faults = [];
        if (!Folder.Contains(wanted, StringComparison.OrdinalIgnoreCase)
            && !wanted.StartsWith(Folder, StringComparison.OrdinalIgnoreCase))
        {
            return faults;
        }
        Stage.Reset();
        using var visitor = new Visitor(static seconds => Stage.Step(seconds));
        foreach (var film in Films.Everything.Where(film => (Folder + film.Name).Contains(wanted, StringComparison.OrdinalIgnoreCase)))
        {
            Enter(film, visitor);
            UIManager.Instance.HideUI(EUIPage.UILobbyTutorial); // a lesson would stop the battle and wait for a tap
            if (Shoot(film, window, visitor) is { } pictures)
                GameWindow.Save(Sheet(pictures, film.Cut, i => (i - film.Before) * film.Every),
                    Path.Combine(folder, Folder, film.Name + ".png"));
            else faults.Add($"{Folder}{film.Name}: its event did not come");
        }
        return faults;
    }

    static void Enter(Film film, Visitor visitor)
    {
        if (Scene_Game.Instance is { } scene && scene.IsShowMsgBox())
        {
            Stage.Find<Panel_MessageDialog>()!.Click_Cancel(); // the offer of a revival would cover this film too
            visitor.EnterLobby();
        }
        if (film.Ask is null) visitor.EnterBattle(film.Order);
        else
        {
            visitor.EnterLobby();
            film.Ask();
            visitor.Until(static () => BattleManager.Existing != null);
            visitor.Step();
        }
    }

    static List<Image>? Shoot(Film film, GameWindow window, Visitor visitor)
    {
        bool hasCome = film.At is null;
        BattleView.Instance.Shown += Watch;
        var pictures = Shoot(window, Step, () => hasCome, film.Every, film.Before, film.Pictures);
        if (BattleView.Existing is { } view) view.Shown -= Watch;
        return pictures;

        void Watch(BattleEvent e, UnitPicture? unit) => hasCome |= film.At?.Invoke(e) == true;

        void Step()
        {
            if (BattleManager.Existing is { } battle) film.Direct?.Invoke(battle);
            visitor.Step();
        }
    }

    /// <summary>Takes pictures before and after the moment at which something has come about.</summary>
    /// <returns>None if it does not.</returns>
    public static List<Image>? Shoot(GameWindow window, Action step, Func<bool> hasCome, float every, int before, int count)
    {
        List<Image> pictures = [];
        int apart = Math.Max(1, (int)MathF.Round(every / Visitor.FrameSeconds));
        for (int frame = 0; !hasCome(); frame++)
        {
            if (frame * Visitor.FrameSeconds > Patience)
            {
                pictures.ForEach(Raylib.UnloadImage);
                return null;
            }
            if (before > 0 && frame % apart == 0) Take();
            if (pictures.Count > Math.Max(0, before)) Forget();
            Steps(1);
        }
        Steps(apart * -before);
        for (; pictures.Count < count; Steps(apart)) Take();
        return pictures;

        void Steps(int frames)
        {
            for (; frames > 0; frames--) step();
        }

        void Take()
        {
            window.DrawWhole();
            pictures.Add(window.TakePicture());
        }

        void Forget()
        {
            Raylib.UnloadImage(pictures[0]);
            pictures.RemoveAt(0);
        }
    }

    /// <param name="moment">The second at which a picture was taken.</param>
    public static Image Sheet(List<Image> pictures, Cut cut, Func<int, float> moment)
    {
        int width = pictures[0].Width;
        int height = pictures[0].Height;
        var part = cut is Cut.Field or Cut.Strip ? new Rectangle(0, height * 0.27f, width, height * 0.47f) : new(0, 0, width, height);
        float scale = cut switch { Cut.Small => 0.5f, Cut.Strip => 0.6f, _ => 1 };
        width = (int)(width * scale);
        height = (int)(part.Height * scale);
        int columns = Math.Min(pictures.Count, scale < 1 ? 6 : 3);
        int rows = (pictures.Count + columns - 1) / columns;
        var sheet = Raylib.GenImageColor(columns * (width + Gap) - Gap, rows * (height + Caption), new Color(0x1E, 0x23, 0x40));
        foreach (var (i, picture) in pictures.Index())
        {
            int x = i % columns * (width + Gap);
            int y = i / columns * (height + Caption);
            Raylib.ImageDraw(ref sheet, picture, part with { Height = (int)part.Height }, new(x, y, width, height), Color.White);
            Raylib.ImageDrawText(ref sheet, $"{moment(i):0.00} s", x + 8, y + height + 2, 20, Color.White);
            Raylib.UnloadImage(picture);
        }
        return sheet;
    }
}
