using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>Says of the button that it is on, or below, whether a press of it costs the player something.</summary>
public interface IPrice
{
    bool IsAsked { get; }
}

/// <summary>Marks a button that takes something from the player, or leads out of the game. No key presses one that was not chosen.</summary>
sealed class Price : Component, IPrice
{
    public bool IsAsked => true;
}

static class PriceExtensions
{
    public static bool IsFree(this Button button) => !button.Node.FindAllBelow<IPrice>().Exists(static price => price.IsAsked);
}

public static partial class Kit
{
    /// <summary>A press of the button costs something, or opens a page: Enter takes the way back in its place, if that is free.</summary>
    public static Node Priced(this Node button)
    {
        button.Add(new Price());
        return button;
    }
}
