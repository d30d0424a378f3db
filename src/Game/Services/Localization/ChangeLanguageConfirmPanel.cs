/*
 * Puts the same question in the present and the chosen language, and changes the language only on
 * a yes. ChangeLanguagePanel supplies both names; the apply button passes the chosen one to
 * ChangeLanguageConfirmController, which saves it, clears the level saves and fires
 * LanguageChangedSignal.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public sealed class ChangeLanguageConfirmPanelData : UIPanelData
{
    public required string CurrentLanguage { get; init; }
    /// <summary>
    /// Saved as it stands on confirmation, so it must be the name of an active language, such as
    /// "German"; LocalizationChecker would replace another at its next check.
    /// </summary>
    public required string SelectedLanguage { get; init; }
}

/// <summary>Asks in both languages: the player may be able to read only one.</summary>
public sealed class ChangeLanguageConfirmPanel : UiPanelAnimated<ChangeLanguageConfirmPanelData>
{
    const string TextKey = "language.confirm";

    [Wired] internal Glyphora m_currentLanguageText = null!, m_selectedLanguageText = null!;
    [Wired] internal Button m_applyButton = null!, m_denyButton = null!;

    [Inject] ChangeLanguageConfirmController ConfirmController { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_applyButton.Clicked += OnApplyClick;
        m_denyButton.Clicked += () => InvokeHidePanel();
        m_currentLanguageText.SetText(Terms.Find(TextKey, Data?.CurrentLanguage));
        m_selectedLanguageText.SetText(Terms.Find(TextKey, Data?.SelectedLanguage));
        base.ShowPanel(showInstant);
    }

    void OnApplyClick()
    {
        // Without data there is no language to confirm, and the panel merely closes.
        if (Data is not null) ConfirmController.ConfirmLanguage(Data.SelectedLanguage);
        InvokeHidePanel();
    }
}
