using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>The mode's place on the menu.</summary>
public sealed class PictureClueMenuWidget : UIPanelWidget, IBeforeMenuPopups
{
    [Wired] internal PictureClueModeStartButtonWidget m_startButtonWidget = null!;

    [Inject] PictureCluesDataProvider DataProvider { get; set; } = null!;
    [Inject] IPopupAllowance Allowance { get; set; } = null!;

    /// <summary>No popup comes between the player and the lesson of the levels with pictures, unless that has to wait itself.</summary>
    async Task<bool> IBeforeMenuPopups.Show(CancellationToken token)
    {
        if (m_startButtonWidget.IsLoadingInProgress) await Wait.Until(() => !m_startButtonWidget.IsLoadingInProgress, token);
        return m_startButtonWidget is not { IsBundleLoaded: true, IsReadyToShowTutorial: true } || !Allowance.HasRoom;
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
