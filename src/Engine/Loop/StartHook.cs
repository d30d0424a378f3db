namespace Zarnock.Engine.Loop;

/// <summary>The three points of the start at which other layers set themselves up, before the first scene exists.</summary>
public enum StartStage
{
    /// <summary>The loop exists, nothing else: hooks go into its stages, process-wide state is reset.</summary>
    Earliest,
    /// <summary>The main thread takes posts: settings are read.</summary>
    CodeLoaded,
    BeforeFirstScene,
}

/// <summary>Work to do once at a stage of the start. Within a stage the order of the list holds.</summary>
public sealed record StartHook(StartStage Stage, Action Run);
