/*
 * Shows at most one badge at a start button. The container joins its own presenters with those of
 * its screen parts, if it has any, and hands them to the facade, which sorts them and makes the
 * choice.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Flow;

public interface IStartLevelModeFacade
{
    /// <summary>Shows the first badge that is due, by the presenters' order, and hides all others.</summary>
    void ShowStartLevelModeView(BaseLevelData? levelData, IEnumerable<BaseStartLevelModePresenter> candidates);
}

public sealed class StartLevelModeFacade : IStartLevelModeFacade
{
    public void ShowStartLevelModeView(BaseLevelData? levelData, IEnumerable<BaseStartLevelModePresenter> candidates)
    {
        var presenters = candidates.InOrder().ToArray();
        // Hidden before the choice, so that a badge from an earlier call goes away even when none
        // is due now.
        foreach (var presenter in presenters) presenter.View.Hide();
        // The level is passed on unchecked: a presenter has to answer false for null if its view
        // can't show that.
        Array.Find(presenters, presenter => presenter.CanShow(levelData))?.View.Show(levelData!);
    }
}

/// <summary>The badges of one start button.</summary>
public sealed class StartLevelModeContainer : Component
{
    internal BaseStartLevelModePresenter[] m_presenters = [];
    internal ScreenParts? m_parts;

    [Inject] IStartLevelModeFacade StartLevelModeFacade { get; set; } = null!;

    public void ShowLevelMode(BaseLevelData? levelData) =>
        StartLevelModeFacade.ShowStartLevelModeView(levelData, m_presenters.Concat(m_parts?.Of<BaseStartLevelModePresenter>() ?? []));
}
