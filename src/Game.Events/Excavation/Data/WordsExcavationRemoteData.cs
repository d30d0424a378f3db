namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationRemoteData
{
    public bool IsEventEnabled { get; set; }

    // The settings have it under this name.
    public int CompletedLevesCountToUnlock { get; set; }

    /// <summary>One for each run.</summary>
    public List<WordsExcavationEventData> EventsSettings { get; set; } = [];
}

public sealed class WordsExcavationSettingsRemoteData
{
    public List<WordsExcavationSettings> Settings { get; set; } = [];
}

/// <summary>A set of stages, in each language that has it.</summary>
public sealed class WordsExcavationSettings
{
    public string SettingsId { get; set; } = "";
    public List<WordsExcavationData> Settings { get; set; } = [];
}

public sealed class WordsExcavationData
{
    public string Language { get; set; } = "";

    /// <summary><see cref="WordsExcavationStagesData"/> as JSON, packed to Base64.</summary>
    public string CompressedSettings { get; set; } = "";
}
