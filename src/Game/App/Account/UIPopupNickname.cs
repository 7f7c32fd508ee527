using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>
/// The name of a new account. The player lets the server check it, and only a name that has passed can be sent; any
/// edit takes that back.
/// </summary>
public partial class UIPopupNickname : UIBase
{
    [Text] const int Hint = 3017, Free = 3018, Taken = 3019, Refused = 3020, WhatIsWrong = 3022;

    [Linked] TextInput m_uiInput = null!;
    [Linked] Label m_txtMessage = null!;
    [Linked] UICustomButton m_btnComplete = null!;
    [Linked] Standee m_texCharacter = null!;

    int m_nCharKey;
    bool m_bDuplicationCheck;
    string m_strAsked = "";

    public override void Init()
    {
        base.Init();
        m_uiInput.Validate = EnterValidate;
        SetPassed(false, Hint);
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        SetPassed(false, Hint);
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
        m_txtMessage.Colour = Colour.Names[message switch { Free => "good", Hint => "soft", _ => "warning" }];
    }

    /// <summary>Enter sends a name that has passed.</summary>
    char EnterValidate(string text, int pos, char added)
    {
        if (added != '\n') return added;
        if (m_bDuplicationCheck) OnClickComplete();
        else SetPassed(false, Hint);
        return '\0';
    }

    /// <summary>Also called for a syllable that a click has ended.</summary>
    public void OnChange() => SetPassed(false, Hint);

    public void OnClickDuplicationCheck()
    {
        m_uiInput.IsFocused = true;
        if (m_uiInput.Value == "") return;
        if (Foreign().IsMatch(m_uiInput.Value))
        {
            SetPassed(false, Hint);
            m_UIManager.ShowError(TableManager.GetString(WhatIsWrong));
            return;
        }
        m_NetManager.RequestCheckNickname(m_strAsked = m_uiInput.Value);
    }

    public void OnClickComplete()
    {
        if (m_bDuplicationCheck) m_NetManager.RequestCreateCharacter(m_nCharKey, m_uiInput.Value);
    }

    /// <summary>The server's answer to the name that was asked for.</summary>
    public void SetNicknameError(bool error, eResult result)
    {
        if (m_uiInput.Value != m_strAsked) return; // typed on in the meantime
        SetPassed(!error, result switch
        {
            eResult.NicknameBan => Refused,
            eResult.NicknameDuplication => Taken,
            _ => error ? Hint : Free,
        });
    }

    /// <summary>Takes over the summoner and the name once the server has stored both.</summary>
    public void SetComplete()
    {
        m_DataManager.GetAccount().UpdateCharacter(m_nCharKey, m_uiInput.Value);
        m_UIManager.HideAllUI(true);
    }

    public override void OnClickClose()
    {
        m_uiInput.Value = "";
        Show(false);
    }

    [GeneratedRegex("[^a-zA-Z0-9가-힣]")]
    internal static partial Regex Foreign();
}
