/*
 * Adapts the level screen to the endless campaign: it leaves at once without a level, may load the
 * next bundle early, asks the tutorial about the keyboard and keeps its attempts in the endless
 * storage. Everything else runs through the base class, which calls these overrides.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>The screen of the endless campaign's levels.</summary>
public class EndlessGamePanel : BaseGamePanel
{
    [Inject] EndlessStorageModel EndlessStorageModel { get; set; } = null!;
    [Inject] EndlessTutorialProvider EndlessTutorialProvider { get; set; } = null!;
    [Inject] EndlessRemoteLevelsLoader EndlessRemoteLevelsLoader { get; set; } = null!;
    [Inject] ChangeLevelOnDefeatRemoteConfig ChangeLevelOnDefeatRemoteConfig { get; set; } = null!;
    [Inject] EndlessLevelsCountProvider EndlessLevelsCountProvider { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanelsPresenter { get; set; } = null!;

    protected override string BannerPlacement => "Banner_endless";

    protected override ELevelMode GetLevelMode() => ELevelMode.Endless;

    protected override void ShowMenu() => PoolablePanelsPresenter.ShowPanel<EndlessMenuPanel>();

    protected override void Init(BaseLevelData? levelData)
    {
        if (levelData is null)
        {
            // The base class needs a level, so null must not reach it.
            Leave();
            return;
        }
        base.Init(levelData);
        // A defeat may lead to a level of the next bundle.
        if (ChangeLevelOnDefeatRemoteConfig.ChangeLevelOnDefeatData.IsEnabled && EndlessLevelsCountProvider.IsNextBundleExists)
            EndlessRemoteLevelsLoader.TryLoadNextBundle();
    }

    /// <summary>In the first level the lesson brings it.</summary>
    protected override void ShowKeyboard()
    {
        if (EndlessTutorialProvider.CanShowKeyboardAtStart()) base.ShowKeyboard();
    }

    protected override void IncreaseAttemptsCount()
    {
        var storage = EndlessStorageModel.Data;
        // The flag means this attempt was already counted. With a count of 3 and the flag set, the
        // count stays 3 and the flag is cleared; the next call makes it 4. The base isn't called,
        // so the user's custom count stays as it is.
        if (!storage.AttemptsCountIncreased) storage.AttemptsCount++;
        storage.AttemptsCountIncreased = false;
        EndlessStorageModel.Save();
    }

    protected override void OnLevelExit()
    {
        // The base takes the level down and shows the menu before this panel begins to hide.
        base.OnLevelExit();
        InvokeHidePanel();
    }
}
