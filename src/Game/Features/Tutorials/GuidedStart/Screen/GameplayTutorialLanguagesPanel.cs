/*
 * Offers the languages of the game in a dropdown, each under its native name. ShowPanel fills the
 * map from names to languages and then the dropdown; a choice is looked up in that map and told to
 * the callback in the panel's data. The dropdown stays invisible until the tutorial level calls
 * ShowDropdownWidget, which relies on the map being filled.
 */
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Platform;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Utilities;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

/// <param name="eventLanguageChanged">Told the name of the chosen language.</param>
public sealed class GameplayTutorialLanguagesPanelData(Action<string> eventLanguageChanged) : UIPanelData
{
    public Action<string> EventLanguageChanged => eventLanguageChanged;
}

/// <summary>Lets a new player choose a language without having to read one.</summary>
public sealed class GameplayTutorialLanguagesPanel : UiPanelAnimated<GameplayTutorialLanguagesPanelData>
{
    [Wired] internal DropdownAnimatedWidget m_dropdownWidget = null!;
    [Wired] internal CanvasGroup m_dropdownCanvasGroup = null!;

    /// <summary>By their own names for themselves.</summary>
    readonly OrderedDictionary<string, SystemLanguage> m_languages = [];

    [Inject] readonly LocalizationStorageModel m_localizationStorageModel = null!;
    [Inject] readonly LocalizationModuleProvider m_localizationModuleProvider = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Languages without a native name are left out. TryAdd keeps the first of two equal names,
        // and lets the panel be shown again without failing on names it already has.
        foreach (var language in Terms.Languages.Select(LanguageUtils.GetSystemLanguageFromLocalizationLanguage))
            if (m_localizationModuleProvider.GetNativeLanguageName(language) is { Length: > 0 } name) m_languages.TryAdd(name, language);

        m_dropdownWidget.Initialize();
        m_dropdownWidget.AddItems([.. m_languages.Keys]);
        m_dropdownWidget.SetActualValue(m_localizationModuleProvider.GetNativeLanguageName(
            LanguageUtils.GetSystemLanguageFromLocalizationLanguage(m_localizationStorageModel.LevelsLanguage)));
        Subscribe(m_dropdownWidget.EventValueChanged, name => Data!.EventLanguageChanged(m_languages[name].ToString()));
    }

    /// <summary>
    /// With one language or none there is nothing to choose, so the dropdown stays hidden.
    /// </summary>
    public void ShowDropdownWidget() => SetDropdownShown(m_languages.Count > 1);

    public void ChooseByKeys()
    {
        if (m_dropdownWidget.m_openButton.m_targetButton is var button && button.IsWithinReach()) button.Select();
    }

    public void HideDropdownWidget()
    {
        m_dropdownWidget.Fold();
        SetDropdownShown(false);
    }

    void SetDropdownShown(bool isShown)
    {
        // Clicks are let through or stopped at once, without waiting for the fade.
        m_dropdownCanvasGroup.BlocksRaycasts = isShown;
        // Ends the fade under way, or a quick show and hide would both set the alpha.
        Tweens.Kill(m_dropdownCanvasGroup);
        m_dropdownCanvasGroup.FadeTo(isShown ? 1 : 0, Kit.ArriveTime);
    }
}
