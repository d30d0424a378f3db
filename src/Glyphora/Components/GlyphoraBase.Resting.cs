namespace Halvane;

// Of a long chat, a dozen messages are seen. The others keep their characters and their size, and give back the rest: it is made anew for whoever asks.
partial class GlyphoraBase
{
    /// <summary>The text has nothing but what its next layout needs.</summary>
    internal bool IsResting { get; private set; }

    TextTools AwakeTools
    {
        get
        {
            if (IsResting) Wake();
            return tools;
        }
    }

    /// <summary>A text with styles, attachments or a viewport gives back its mesh only: they listen to all that made it.</summary>
    private protected void Rest()
    {
        if (IsResting || !IsRunning || !HasCommittedLayout || Turn.IsRegistered || IsProcessing) return;
        ReleaseMeshes();
        if (IsDocumentHost || tools.Processor is null || (tools.Parser, attachments, viewport, Window) is not (null, null, null, null)) return;
        Steps.ReleaseGlyphs();
        tools.ReleaseProcessor();
        tools.ReleaseFonts();
        tools.Buffers!.EnsureReturnBuffers();
        IsResting = true;
    }

    /// <summary>Lays the text out as it was. Only its mesh waits until it is seen.</summary>
    void Wake()
    {
        StopResting();
        LayOutNow();
        OnWoken();
    }

    void StopResting()
    {
        if (!IsResting) return;
        IsResting = false;
        InvalidateLayoutCache();
    }

    private protected virtual void ReleaseMeshes() { }
    private protected virtual void OnWoken() { }
}
