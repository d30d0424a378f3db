/*
 * Shows the settings over a menu or a level and leads back to either. ShowPanel hooks up the
 * buttons, lets the base show the panel, then sorts out which nodes and rows are visible;
 * HidePanel undoes the hooks and cancels what still runs. The data decides what is seen: a level
 * brings the home button, a menu may allow another language. Continue hides the panel after a
 * short delay, and home does so only when the level was really left.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Exit;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

public sealed class SettingsPanelData : UIPanelData
{
    /// <summary>Opened from inside a level, which stands still meanwhile.</summary>
    public bool IsLevelState { get; init; }
    /// <summary>
    /// Counts only when opened from a menu; a level shows the locked language row whatever this
    /// says.
    /// </summary>
    public bool IsLanguageChangeAvailable { get; init; }

    /// <summary>The class of the row that the keys are at.</summary>
    public Type? ChosenRow { get; init; }
    public bool NeedChangeFadeColor { get; init; }
    public Color FadeColor { get; init; } = Color.White;
}

/// <summary>What the player can set. From inside a level it also offers the way home.</summary>
public sealed class SettingsPanel : UiPanelAnimated<SettingsPanelData>, IGameplayPauseElement
{
    internal Node[] pauseSceneObjects = [], menuSceneObjects = [];
    [Wired] internal UIButtonWidget continueButton = null!, m_homeButton = null!;
    internal float delayBeforeHide = 0.1f;
    [Wired] internal TextSizeWidget m_textSizeWidget = null!;
    [Wired] internal Graphic m_fadeSource = null!;
    [Wired] internal SettingsPanelBannerDisplayWidget m_settingsPanelBannerDisplayWidget = null!;
    internal SettingsCategoryWidget[] m_settingsCategoryWidgets = [];

    /// <summary>
    /// Lives from ShowPanel to HidePanel, and lets an exit from the level be called off when the
    /// panel goes.
    /// </summary>
    CancellationTokenSource? m_cancellationTokenSource;

    [Inject] AnalyticsProvider Analytics { get; set; } = null!;
    [Inject] EndlessTutorialProvider EndlessTutorialProvider { get; set; } = null!;
    [Inject] ILevelExitProcessor LevelExitProcessor { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_cancellationTokenSource = new();
        Analytics.CustomEvent("open_settings_window");
        m_textSizeWidget.Init();
        if (Data is { NeedChangeFadeColor: true }) m_fadeSource.Color = Data.FadeColor;
        continueButton.AddListener(ContinueLevel);
        m_homeButton.AddListener(OnHomeButtonClick);
        base.ShowPanel(showInstant);
        UpdateActiveObjects();
        continueButton.ShowWidget();
        m_homeButton.ShowWidget();
        InitializeRows();
        // Comes after InitializeRows, which settles the rows that are there. A class that no row
        // has selects nothing.
        if (Data?.ChosenRow is { } chosen) Array.Find(m_settingsCategoryWidgets, row => row.GetType() == chosen)?.m_targetButton.Select();
        m_settingsPanelBannerDisplayWidget.ShowWidget();
    }

    public override void HidePanel(bool hideInstant)
    {
        m_cancellationTokenSource?.Cancel();
        m_cancellationTokenSource = null;
        Analytics.CustomEvent("close_settings_window");
        m_textSizeWidget.DeInit();
        m_settingsPanelBannerDisplayWidget.HideWidget();
        continueButton.RemoveListener(ContinueLevel);
        m_homeButton.RemoveListener(OnHomeButtonClick);
        m_homeButton.HideWidget();
        continueButton.HideWidget();
        base.HidePanel(hideInstant);
    }

    public override void UpdatePanel(UIPanelData? data)
    {
        base.UpdatePanel(data);
        UpdateActiveObjects();
        continueButton.ShowWidget();
        m_textSizeWidget.Init();
    }

    /// <summary>A player who is still learning the game has fewer.</summary>
    void InitializeRows()
    {
        // Without data the panel counts as opened from a menu, but the language can't be changed.
        var (fromMenu, isTutorial) = (Data is not { IsLevelState: true }, EndlessTutorialProvider.IsTutorial());
        var canChangeLanguage = fromMenu && Data is { IsLanguageChangeAvailable: true };
        foreach (var row in m_settingsCategoryWidgets)
        {
            row.Initialize(fromMenu);
            // Initialize has just set the node by IsAvailable, and &= can only hide it further, so
            // the order matters. From a menu that allows the change, the changing row gives true
            // == true and stays, while the locked one gives false == true and goes. From a level
            // it is the other way round. In the tutorial both go.
            if (row is SettingsLanguageCategoryWidget) row.Node.ActiveSelf &= !isTutorial && (row is SettingsChangeLanguageCategoryWidget) == canChangeLanguage;
        }
        m_textSizeWidget.Node.ActiveSelf = !isTutorial;
    }

    void UpdateActiveObjects()
    {
        var isLevelState = Data is { IsLevelState: true };
        foreach (var node in pauseSceneObjects) node.ActiveSelf = isLevelState;
        foreach (var node in menuSceneObjects) node.ActiveSelf = !isLevelState;
    }

    void ContinueLevel()
    {
        // Keeps a second press during the delay from starting another hide.
        continueButton.Interactable = false;
        HideLater().Forget();
    }

    async Task HideLater()
    {
        await Wait.Seconds(delayBeforeHide, DestroyToken);
        InvokeHidePanel();
    }

    void OnHomeButtonClick() => GoHome(m_cancellationTokenSource?.Token ?? default).Forget();

    async Task GoHome(CancellationToken token)
    {
        // Nothing is set meanwhile: another size would build a board anew that is about to go.
        var controls = m_homeButton.Node.Parent!.FindAbove<CanvasGroup>()!;
        controls.IsInteractable = false;
        // ExitLevel answers whether the level was left. If not, the settings stay open and their
        // controls work again.
        if (await LevelExitProcessor.ExitLevel(token)) InvokeHidePanel();
        else controls.IsInteractable = true;
    }
}
