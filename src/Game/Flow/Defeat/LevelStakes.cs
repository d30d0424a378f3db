using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Flow;

/// <summary>Shows something that a player loses with a level, beyond what the running events have given for it.</summary>
public abstract class LevelStakeWidget : UiComponent
{
    public abstract bool HasItems { get; }

    public abstract void Show(BaseLevelData? level);
}

/// <summary>A row of them. Where nothing is lost, it takes no room.</summary>
public sealed class LevelStakes : UiComponent
{
    readonly ScreenParts m_parts = new(ScreenPlace.AtStake);

    public bool HasItems => m_parts.Of<LevelStakeWidget>().Any(stake => stake.HasItems);

    public static Node Create(out LevelStakes stakes)
    {
        stakes = new();
        return new("Stakes", active: false, rect: UiRect.Box(100, 150)) { stakes, stakes.m_parts, new RowLayout { Alignment = Anchor.Center, Spacing = 20 } };
    }

    public void Show(BaseLevelData? level)
    {
        foreach (var stake in m_parts.Of<LevelStakeWidget>())
        {
            stake.Show(level);
            stake.Node.ActiveSelf = stake.HasItems;
        }
        Node.ActiveSelf = HasItems;
    }
}
