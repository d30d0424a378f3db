namespace Zarnock.Game.Screens;

/// <summary>A part of the menu that has something to tell the player before any popup comes.</summary>
public interface IBeforeMenuPopups
{
    /// <returns>False when no popup may follow during this visit to the menu.</returns>
    Task<bool> Show(CancellationToken token);
}
