using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>
/// Asks for the name of a new account. Only a name that the server has checked can be submitted. Any edit requires a
/// new check.
/// </summary>
public partial class UIPopupNickname : UIBase
{
    [Text] const int NotChecked = 3017, Available = 3018, Taken = 3019, Refused = 3020, OnlyLettersAndDigits = 3022;

    [Linked] TextInput m_uiInput = null!;
    [Linked] Label m_txtMessage = null!;
    [Linked] UICustomButton m_btnComplete = null!;
    [Linked] Standee m_texCharacter = null!;

    int m_nCharKey;
    bool m_bDuplicationCheck;
    string m_strCheckedName = "";

    public override void Init()
    {
        base.Init();
        m_uiInput.Validate = EnterValidate;
        SetPassed(false, NotChecked);
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        SetPassed(false, NotChecked);
        m_uiInput.IsFocused = true;
    }

    public void SetData(int key)
    {
        m_nCharKey = key;
        m_texCharacter.Show(CommonUtil.GetModel((EPlayerType)key));
    }

    void SetPassed(bool passed, int message)
    {
        m_bDuplicationCheck = passed;
        m_btnComplete.SetEnable(passed);
        m_txtMessage.Text = TableManager.GetString(message);
        string colour = message switch { Available => "good", NotChecked => "soft", _ => "warning" };
        m_txtMessage.Colour = Colour.Names[colour];
    }

    /// <summary>Handles typed characters: Enter submits a name that has passed the check.</summary>
    char EnterValidate(string text, int pos, char added)
    {
        if (added != '\n') return added;
        if (m_bDuplicationCheck) OnClickComplete();
        else SetPassed(false, NotChecked);
        return '\0';
    }

    /// <summary>Requires a new check. Also called when a click completes a Korean syllable.</summary>
    public void OnChange() => SetPassed(false, NotChecked);

    public void OnClickDuplicationCheck()
    {
        m_uiInput.IsFocused = true;
        if (m_uiInput.Value == "") return;
        if (InvalidCharacters().IsMatch(m_uiInput.Value))
        {
            SetPassed(false, NotChecked);
            m_UIManager.ShowError(TableManager.GetString(OnlyLettersAndDigits));
            return;
        }
        m_strCheckedName = m_uiInput.Value;
        m_NetManager.RequestCheckNickname(m_strCheckedName);
    }

    public void OnClickComplete()
    {
        if (m_bDuplicationCheck) m_NetManager.RequestCreateCharacter(m_nCharKey, m_uiInput.Value);
    }

    /// <summary>Shows the result of the server's check.</summary>
    public void SetNicknameError(bool error, eResult result)
    {
        if (m_uiInput.Value != m_strCheckedName) return; // the name has been edited meanwhile
        SetPassed(!error, result switch
        {
            eResult.NicknameBan => Refused,
            eResult.NicknameDuplication => Taken,
            _ => error ? NotChecked : Available,
        });
    }

    /// <summary>Applies the summoner and the name once the server has stored both.</summary>
    public void SetComplete()
    {
        m_DataManager.GetAccount().UpdateCharacter(m_nCharKey, m_uiInput.Value);
        m_UIManager.HideAllUI(stackClear: true);
    }

    public override void OnClickClose()
    {
        m_uiInput.Value = "";
        Show(false);
    }

    [GeneratedRegex("[^a-zA-Z0-9가-힣]")]
    internal static partial Regex InvalidCharacters();
}
