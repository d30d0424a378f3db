using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui;

/// <summary>Says of the button that it is on, or below, whether a press of it costs the player something.</summary>
public interface IPrice
{
    bool IsAsked { get; }
}

/// <summary>Marks a button that sells something. Enter never presses one that was not chosen.</summary>
sealed class Price : Component, IPrice
{
    public bool IsAsked => true;
}

public static partial class Kit
{
    /// <summary>A press of the button costs something: Enter takes the way back in its place.</summary>
    public static Node Priced(this Node button)
    {
        button.Add(new Price());
        return button;
    }
}
