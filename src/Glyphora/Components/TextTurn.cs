using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// The turn of one text in a frame, among all others: see <see cref="ChangedTexts"/>. What is marked while the text is being processed waits for the next one.
/// After an error, nothing more is done with the text in this frame.
/// </summary>
sealed class TextTurn(GlyphoraBase text)
{
    /// <summary>What observers will see of the marks that were made so far, and of those that were made while the text was being processed.</summary>
    GlyphoraCommitChanges pending = GlyphoraCommitChanges.All, deferredChanges;
    GlyphoraDirty deferredFlags;

    /// <summary>The frame has the text in its list. It alone takes texts out: others may come in while it goes through them.</summary>
    bool isListed;

    /// <summary>The first error.</summary>
    Exception? error;

    /// <summary>What must be redone.</summary>
    public GlyphoraDirty Dirty { get; set; } = GlyphoraDirty.All;

    /// <summary>The text waits for its turn.</summary>
    public bool IsRegistered { get; private set; }

    /// <summary>The frame at hand is working on the text.</summary>
    public bool IsProcessing { get; private set; }

    /// <summary>What the commit at hand announces.</summary>
    public GlyphoraCommitChanges Changes { get; private set; }

    /// <summary>What the next commit will announce, as far as it is known.</summary>
    public GlyphoraCommitChanges ScheduledChanges => IsProcessing ? Changes | deferredChanges : pending;

    /// <summary>The text still has to be processed. One that doesn't is dropped from the frame.</summary>
    public bool IsAwaited => !text.IsDestroyed && text.IsRunning && IsRegistered && text.HasContent;

    public bool HasFailed => Volatile.Read(ref error) is not null;

    public void Mark(GlyphoraDirty flags, GlyphoraCommitChanges changes)
    {
        Dirty |= flags;
        if (!IsProcessing) pending |= changes;
        else (deferredFlags, deferredChanges) = (deferredFlags | flags, deferredChanges | changes);
    }

    public void Register()
    {
        if (IsRegistered || !text.IsRunning) return;
        IsRegistered = true;
        // One that was emptied or disabled since has kept its place.
        if (isListed) return;
        isListed = true;
        ChangedTexts.Add(text);
    }

    public void Unregister() => IsRegistered = false;

    public void Begin()
    {
        ForgetDeferred();
        (IsProcessing, Changes, pending) = (true, pending, GlyphoraCommitChanges.None);
    }

    /// <summary>The frame has taken the text out of its list.</summary>
    public void Drop()
    {
        End();
        isListed = false;
    }

    public void End()
    {
        ForgetDeferred();
        IsRegistered = IsProcessing = false;
    }

    /// <summary>The frame is over. True when the text must be processed again.</summary>
    public bool Complete()
    {
        if (!ReportFailure(teardown: true)) TakeDeferred();
        return isListed = IsRegistered;
    }

    void TakeDeferred()
    {
        var (flags, changes) = (deferredFlags, deferredChanges);
        End();
        text.ticker?.RefreshDeferred();
        if (text.viewport?.MeshStopsShort() == true)
        {
            flags |= GlyphoraDirty.Mesh;
            changes |= GlyphoraCommitChanges.GlyphGeometry | GlyphoraCommitChanges.Appearance;
        }
        if (flags == GlyphoraDirty.None || !text.IsRunning) return;
        TakeNewFonts(flags);
        IsRegistered = true;
        Mark(flags, changes);
    }

    /// <summary>Fonts have changed since the frame began with the text: the old ones may be gone.</summary>
    public void TakeNewFonts() => TakeNewFonts(deferredFlags);

    void TakeNewFonts(GlyphoraDirty flags)
    {
        if ((flags & GlyphoraDirty.Font) == 0) return;
        text.ReleaseFontProvider();
        // It may have been shaped since the change, still with the old fonts.
        text.ForgetFirstPass();
    }

    /// <summary>Does a step of the frame, unless an earlier one has failed.</summary>
    public void Execute(Action<GlyphoraBase> step) => Execute(static (text, step) => step(text), step);

    /// <summary>One of several jobs of a step. Others may run at the same time.</summary>
    public void Execute<T>(Action<GlyphoraBase, T> run, T job)
    {
        if (HasFailed || text.IsDestroyed) return;
        var samples = GlyphoraDebug.SampleDepth;
        try
        {
            run(text, job);
        }
        catch (Exception thrown)
        {
            GlyphoraDebug.RestoreSampleDepth(samples);
            Fail(thrown);
        }
    }

    /// <summary>Whether the text can be processed. One that fails here is kept, to be reported.</summary>
    public bool IsValid()
    {
        try
        {
            return text.ValidateAndInitialize();
        }
        catch (Exception thrown)
        {
            Fail(thrown);
            return true;
        }
    }

    void Fail(Exception thrown) => Interlocked.CompareExchange(ref error, thrown, null);

    /// <summary>Reports a text that has failed, and leaves nothing half done. It is shown again once it changes.</summary>
    public bool ReportFailure(bool teardown)
    {
        if (error is null) return false;
        Log.Exception(error, text);
        try
        {
            text.Steps.Abort();
            if (teardown)
            {
                text.DeInit(isDestroying: false);
                text.RuntimeStyles.ListenToReleased();
            }
        }
        catch (Exception second)
        {
            Log.Exception(second, text);
        }
        error = null;
        End();
        return true;
    }

    void ForgetDeferred() => (deferredFlags, deferredChanges) = (GlyphoraDirty.None, GlyphoraCommitChanges.None);
}
