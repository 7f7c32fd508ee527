using Engine;

namespace Game;

/// <summary>Shows a picture from the game's picture cache, and no other file.</summary>
/// <remarks>The game does not use this popup at present.</remarks>
public class UIPopupBrakkaGallery : UIBase
{
    [Linked] Label m_txtTitle = null!;
    [Linked] Picture m_Gallery = null!;

    public void SetData(string path)
    {
        m_txtTitle.Text = Path.GetFileNameWithoutExtension(path);
        string file = Path.Combine(PictureCache.Folder, Path.GetFileName(path));
        m_Gallery.Image = File.Exists(file) ? file : "";
        Show(true);
    }
}
