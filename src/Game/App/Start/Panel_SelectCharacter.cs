using System.Numerics;
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// An older page on which the player chooses a summoner and a name. It checks the name's characters and words itself,
/// without asking the server.
/// </summary>
/// <remarks>The game does not use this panel at present.</remarks>
public sealed class Panel_SelectCharacter : Panel_Base
{
    [Text] const int OnlyLettersAndDigits = 3022, Refused = 3020, NotChecked = 3017;

    const float SlideDistance = 2000;
    static readonly Vector3 chosenPosition = new(-306, -11, 0);

    [Linked] Node wrapperCharacterInfo = null!, wrapperSelectChracter = null!;
    [Linked] Label labelDesc = null!;
    [Linked] TextInput inputName = null!;
    [Linked] UICustomButton[] Characters = [];

    Vector3[] positions = [];
    int characterType;
    table_character.Data.Values? item;

    /// <summary>True if the name has passed the check.</summary>
    public bool verify_name { get; private set; }

    protected override void OnStart()
    {
        positions = [.. Characters.Select(static character => character.Node.LocalPosition)];
        ShowInfo(false);
    }

    void ShowInfo(bool show)
    {
        wrapperCharacterInfo.SetActive(show);
        wrapperSelectChracter.SetActive(!show);
    }

    public void Click_Character0() => Choose(1);
    public void Click_Character1() => Choose(2);

    void Choose(int type)
    {
        characterType = type;
        item = table_character.Data._list.Find(row => row._key == type);
        if (item != null) labelDesc.Text = TableManager.GetString(item._name_key);
        else Logger.Error("NO ROW");
        ShowCharacterInfo(characterType - 1);
    }

    /// <summary>Moves the chosen summoner to the front and slides the others out to both sides.</summary>
    public void ShowCharacterInfo(int index)
    {
        ShowInfo(true);
        foreach (var (i, character) in Characters.Index())
        {
            character.SetEnable(false, i == index);
            var position = i == index
                ? chosenPosition
                : character.Node.LocalPosition with { X = i < index ? -SlideDistance : SlideDistance };
            Slide(Tween.Move(character.Node, position, 1));
        }
    }

    static void Slide(Tween tween) => tween.With(Ease.InOutQuart);

    public void Click_Back()
    {
        characterType = 0;
        verify_name = false;
        inputName.Value = "";
        ShowInfo(false);
        foreach (var (character, position) in Characters.Zip(positions))
        {
            character.SetEnable(true);
            character.Node.LocalPosition = position with { X = character.Node.LocalPosition.X };
            Slide(Tween.MoveX(character.Node, position.X, 0.5f));
        }
    }

    public void Click_Cancel() => Stage.LoadScene("Scene_Loading");

    public void Click_VerifyName()
    {
        if (inputName.Value == "") ShowText(NotChecked);
        else CheckName();
    }

    public void Click_Complete()
    {
        if (verify_name) CheckName();
        else ShowText(NotChecked);
    }

    /// <summary>Checks the name: more than one character, only letters and digits, and no banned words.</summary>
    void CheckName()
    {
        string name = inputName.Value;
        bool hasValidCharacters = name.Length > 1 && !UIPopupNickname.InvalidCharacters().IsMatch(name);
        verify_name = hasValidCharacters
            && !Table_Ban.Data._list.Exists(row => name.Contains(row._van_name, StringComparison.OrdinalIgnoreCase));
        if (verify_name)
        {
            ShowWaitMessage(true);
            return;
        }
        inputName.Value = "";
        inputName.IsFocused = true;
        ShowText(hasValidCharacters ? Refused : OnlyLettersAndDigits);
    }

    void ShowText(int text) => ShowMessage(TableManager.GetString(text), MessageType.OK);
}
