/*
 * Keeps the two choices only in the visibility of their check marks, and on confirmation stores
 * the agreement in the settings, which ends the wait in Scene_Loading, and removes itself.
 */
using Engine;

namespace Game;

/// <summary>Asks for the player's agreement to the terms of the game and to the use of personal data.</summary>
public sealed class Panel_AgreeTerms : Component
{
    [Linked] Node m_goCheckGameTerms = null!, m_goCheckPersonalTerms = null!;
    [Linked] UICustomButton m_goBtnConfirm = null!;

    bool IsAgreed => m_goCheckGameTerms.Active && m_goCheckPersonalTerms.Active;

    protected override void OnStart() => ShowConfirm();

    public void OnClickAgreeGameTerms() => Toggle(m_goCheckGameTerms);
    public void OnClickAgreePersonalDataTerms() => Toggle(m_goCheckPersonalTerms);

    void Toggle(Node check)
    {
        check.SetActive(!check.Active);
        ShowConfirm();
    }

    void ShowConfirm() => m_goBtnConfirm.Alpha = IsAgreed ? 1 : 0.3f;

    public void OnClickConfirm()
    {
        // Needed because ShowConfirm changes only the button's alpha: a click can arrive while a
        // check mark is missing.
        if (!IsAgreed) return;
        GameManagerContainer.Instance.m_SettingInfo.SetAgreeTerms(true);
        Node.Destroy();
    }

    public void OnClickWebContent(int idx) =>
        UIManager.Instance.ShowWebPage(idx == 0 ? "provision.html" : "privacy.html");
}
