namespace Zarnock.Game.Ui.Panels;

/// <summary>How long a panel's subscription lives.</summary>
public enum SubscriptionStage
{
    None = 0,
    /// <summary>Until the panel is unloaded.</summary>
    Inactive = 1,
    /// <summary>Until it hides.</summary>
    Show = 2,
}
