namespace Zarnock.Game.App;

/// <summary>Something that happened, with what there is to say about it, in that order.</summary>
public sealed class AnalyticsEvent(string name)
{
    public string Name { get; } = name;
    public OrderedDictionary<string, object?> Parameters { get; } = [];

    /// <exception cref="ArgumentException">There is one of that name.</exception>
    public AnalyticsEvent AddParameter(string name, object? value)
    {
        Parameters.Add(name, value);
        return this;
    }

    public override string ToString() => $"{Name} ({string.Join(", ", Parameters.Select(p => $"\"{p.Key}\": \"{p.Value}\""))})";
}

/// <summary>Whether the player lets the game share data.</summary>
public enum AnalyticsStatus
{
    Enabled = 0,
    Disabled = 1,
    /// <summary>Not yet decided.</summary>
    Awaiting = 2,
}

public static class AnalyticsStatusExtension
{
    /// <summary>Whether events pass.</summary>
    public static bool IsEnabled(this AnalyticsStatus status) => status is AnalyticsStatus.Enabled or AnalyticsStatus.Awaiting;
}
