using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>The mode's place on the menu.</summary>
public sealed class PictureClueMenuWidget : UIPanelWidget, IBeforeMenuPopups
{
    [Wired] internal PictureClueModeStartButtonWidget m_startButtonWidget = null!;

    [Inject] PictureCluesDataProvider DataProvider { get; set; } = null!;

    /// <summary>No popup comes between the player and the lesson of the levels with pictures.</summary>
    async Task<bool> IBeforeMenuPopups.Show(CancellationToken token)
    {
        if (m_startButtonWidget.IsLoadingInProgress) await Wait.Until(() => !m_startButtonWidget.IsLoadingInProgress, token);
        return m_startButtonWidget is not { IsBundleLoaded: true, IsReadyToShowTutorial: true };
    }

    protected override void InternalInitialization()
    {
        Node.ActiveSelf = DataProvider.IsModuleEnabled;
        if (DataProvider.IsModuleEnabled) m_startButtonWidget.ShowInPanel();
    }

    protected override void InternalHide() => m_startButtonWidget.HideInPanel();

    protected override void InternalDeinitialization()
    {
        base.InternalDeinitialization();
        if (Node.ActiveInHierarchy) m_startButtonWidget.DisposeInPanel();
    }
}

public sealed class NoPictureCluesLevelsRootWidget : NoLevelsRootBaseWidget
{
    [Inject] PictureCluesBundleLoaderController BundleLoader { get; set; } = null!;
    [Inject] PictureCluesRemoteLevelsLoader LevelsLoader { get; set; } = null!;

    protected override ChainBaseRemoteLevelsLoader BaseLoader => LevelsLoader;

    /// <summary>A level is nothing without its picture.</summary>
    protected override Task<bool> Load(string trigger, CancellationToken token) => BundleLoader.TryLoadCurrentBundle();
}

/// <summary>Points at the button for a few seconds.</summary>
public sealed class PictureCluesTutorialHandWidget : UiComponent
{
    [Wired] internal TutorialHandController m_handController = null!;
    internal float m_duration = 4;

    public void ShowWidget(Node target)
    {
        Tweens.Kill(this);
        m_handController.PointAt(target, shift: new(190, -10, 0));
        Tween.After(m_duration, m_handController.Withdraw).SetId(this);
    }

    public void HideWidget() => Tweens.Kill(this, complete: true);

    protected override void OnDestroyed() => Tweens.Kill(this);
}
