using System.Numerics;
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// An older choice of the summoner: the others slide aside, and the chosen one asks for a name. It only looks at the
/// name's signs and words; no server is asked.
/// </summary>
/// <remarks>No page of the game opens it.</remarks>
public sealed class Panel_SelectCharacter : Panel_Base
{
    [Text] const int WhatIsWrong = 3022, Refused = 3020, NotChecked = 3017;

    const float Aside = 2000;
    static readonly Vector3 chosenPlace = new(-306, -11, 0);

    [Linked] Node wrapperCharacterInfo = null!, wrapperSelectChracter = null!;
    [Linked] Label labelDesc = null!;
    [Linked] TextInput inputName = null!;
    [Linked] UICustomButton[] Characters = [];

    Vector3[] positions = [];
    int characterType;
    table_character.Data.Values? item;

    /// <summary>The name has passed.</summary>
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
        else Journal.Error("NO ROW");
        ShowCharacterInfo(characterType - 1);
    }

    /// <summary>The chosen one comes forward, those before and behind it leave to both sides.</summary>
    public void ShowCharacterInfo(int index)
    {
        ShowInfo(true);
        foreach (var (i, character) in Characters.Index())
        {
            character.SetEnable(false, i == index);
            var place = i == index ? chosenPlace : character.Node.LocalPosition with { X = i < index ? -Aside : Aside };
            Slide(Tween.Move(character.Node, place, 1));
        }
    }

    static void Slide(Tween tween) => tween.With(Ease.InOutQuart);

    public void Click_Back()
    {
        characterType = 0;
        verify_name = false;
        inputName.Value = "";
        ShowInfo(false);
        foreach (var (character, place) in Characters.Zip(positions))
        {
            character.SetEnable(true);
            character.Node.LocalPosition = place with { X = character.Node.LocalPosition.X };
            Slide(Tween.MoveX(character.Node, place.X, 0.5f));
        }
    }

    public void Click_Cancel() => Stage.LoadScene("Scene_Loading");

    public void Click_VerifyName()
    {
        if (inputName.Value == "") Tell(NotChecked);
        else CheckName();
    }

    public void Click_Complete()
    {
        if (verify_name) CheckName();
        else Tell(NotChecked);
    }

    /// <summary>Longer than one sign, only letters and digits, and none of the banned words in it.</summary>
    void CheckName()
    {
        string name = inputName.Value;
        bool isPlain = name.Length > 1 && !UIPopupNickname.Foreign().IsMatch(name);
        verify_name = isPlain
            && !Table_Ban.Data._list.Exists(row => name.Contains(row._van_name, StringComparison.OrdinalIgnoreCase));
        if (verify_name)
        {
            ShowWaitMessage(true);
            return;
        }
        inputName.Value = "";
        inputName.IsFocused = true;
        Tell(isPlain ? Refused : WhatIsWrong);
    }

    void Tell(int text) => ShowMessage(TableManager.GetString(text), MessageType.OK);
}
