using Zarnock.Engine;

namespace Halvane;

// The text in the frame that processes it, among all others: see TextFrame. Marks that are made meanwhile wait for the next one.
partial class GlyphoraBase
{
    /// <summary>The first error of this frame. Nothing more is done with the text in it.</summary>
    Exception? processingException;

    /// <summary>Raised in every frame, also when no text has changed.</summary>
    public static event Action ProcessingStarted { add => TextFrame.Started += value; remove => TextFrame.Started -= value; }
    public static event Action ProcessingEnded { add => TextFrame.Ended += value; remove => TextFrame.Ended -= value; }

    /// <summary>Whether other threads may help.</summary>
    public static bool UseParallel { get => TextFrame.UseParallel; set => TextFrame.UseParallel = value; }

    bool HasContent => !sourceText.IsEmpty || !input.Characters.IsEmpty || Document is not null || IsDocumentHost;

    /// <summary>The text waits for the next frame.</summary>
    internal bool IsRegisteredDirty { get; private set; }

    /// <summary>The frame at hand is working on the text.</summary>
    internal bool IsProcessing => marks.IsProcessing;

    /// <summary>The text still has to be processed. One that doesn't is dropped from the frame.</summary>
    internal bool AwaitsProcessing => !IsDestroyed && IsRunning && IsRegisteredDirty && HasContent;
    internal bool HasFailed => Volatile.Read(ref processingException) is not null;
    internal bool HasFirstPass => TextProcessor is { HasValidFirstPassData: true };
    internal int SourceLength => sourceText.Length;

    void RegisterDirty()
    {
        if (IsRegisteredDirty || IsProcessing || !IsRunning) return;
        TextFrame.Add(this);
        IsRegisteredDirty = true;
    }

    void UnregisterDirty()
    {
        IsRegisteredDirty = false;
        if (!IsProcessing) TextFrame.Remove(this);
    }

    /// <summary>True when the text must be processed again.</summary>
    internal bool CompleteFrame()
    {
        if (FinalizeProcessingFailure(teardown: true)) return false;
        var (flags, changes) = (marks.DeferredFlags, marks.DeferredChanges);
        EndProcessing();
        if (isFrameTickRefreshDeferred)
        {
            isFrameTickRefreshDeferred = false;
            RefreshFrameTick();
        }
        if (viewport?.MeshStopsShort() == true)
        {
            flags |= GlyphoraDirty.Mesh;
            changes |= GlyphoraCommitChanges.GlyphGeometry | GlyphoraCommitChanges.Appearance;
        }
        if (flags == GlyphoraDirty.None || !IsRunning) return false;
        if ((flags & GlyphoraDirty.Font) != 0) ReleaseFontProvider();
        IsRegisteredDirty = true;
        CurrentDirtyFlags |= flags;
        marks.Add(flags, changes);
        return true;
    }

    internal void BeginProcessing() => marks.BeginProcessing();

    internal void EndProcessing()
    {
        IsRegisteredDirty = false;
        marks.EndProcessing();
    }

    internal bool IsValidated()
    {
        try
        {
            return ValidateAndInitialize();
        }
        catch (Exception error)
        {
            FailProcessing(error);
            return true;
        }
    }

    void FailProcessing(Exception error) => Interlocked.CompareExchange(ref processingException, error, null);

    /// <summary>Reports a text that has failed, and leaves nothing half done. It is shown again once it changes.</summary>
    internal bool FinalizeProcessingFailure(bool teardown)
    {
        if (processingException is not { } error) return false;
        Log.Exception(error, this);
        try
        {
            IsFirstPassPending = false;
            postCommitActions?.Clear();
            TextProcessor?.AbortFirstPass();
            MeshGenerator?.ReturnInstanceBuffers();
            if (teardown) DeInit(isDestroying: false);
        }
        catch (Exception second)
        {
            Log.Exception(second, this);
        }
        processingException = null;
        EndProcessing();
        return true;
    }

    /// <summary>Does a step of the frame, unless an earlier one has failed.</summary>
    internal void Execute(Action<GlyphoraBase> step) => Execute(static (text, step) => step(text), step);

    /// <summary>One of several jobs of a step. Others may run at the same time.</summary>
    internal void Execute<T>(Action<GlyphoraBase, T> run, T job)
    {
        if (HasFailed || IsDestroyed) return;
        var samples = GlyphoraDebug.SampleDepth;
        try
        {
            run(this, job);
        }
        catch (Exception error)
        {
            GlyphoraDebug.RestoreSampleDepth(samples);
            FailProcessing(error);
        }
    }
}
