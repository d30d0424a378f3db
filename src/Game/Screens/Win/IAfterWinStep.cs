namespace Zarnock.Game.Screens;

/// <summary>Something that is shown after the result of a won level, before the player is back in the menu. Any number may be bound.</summary>
public interface IAfterWinStep
{
    /// <returns>False when the player has just watched an advertisement: then no other follows.</returns>
    Task<bool> Show();
}

static class AfterWinSteps
{
    /// <summary>One after another.</summary>
    public static async Task<bool> ShowAll(this IAfterWinStep[] steps)
    {
        var mayInterrupt = true;
        foreach (var step in steps) mayInterrupt &= await step.Show();
        return mayInterrupt;
    }
}
