/*
 * Pairs a badge with the rule that says when it is due, and with an order number that ranks it
 * among others.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Flow;

/// <summary>Decides whether a badge is due.</summary>
public abstract class BaseStartLevelModePresenter : Component, IOrder
{
    [Wired] internal BaseStartLevelModeView m_view = null!;
    internal int m_order;

    public int Order => m_order;
    public BaseStartLevelModeView View => m_view;

    public abstract bool CanShow(BaseLevelData? levelData);
}

public sealed class DifficultiesStartLevelModePresenter : BaseStartLevelModePresenter
{
    /// <summary>
    /// A null level or a missing variant fails the pattern, so neither gets a badge.
    /// </summary>
    public override bool CanShow(BaseLevelData? levelData) =>
        levelData?.GetCurrentLevelVariant() is { ToldDifficulty: not ELevelDifficulty.Easy };
}
