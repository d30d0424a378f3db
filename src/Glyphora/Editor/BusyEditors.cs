namespace Halvane;

/// <summary>The editors that have something to do: each is called once in a frame, before the texts are processed.</summary>
static class BusyEditors
{
    static readonly List<GlyphoraEditable> busy = [], scratch = [];
    static bool isHooked;

    public static void Add(GlyphoraEditable editor)
    {
        if (busy.Contains(editor)) return;
        if (!isHooked) GlyphoraBase.ProcessingStarted += ProcessFrame;
        isHooked = true;
        busy.Add(editor);
    }

    public static void Remove(GlyphoraEditable editor) => busy.Remove(editor);

    static void ProcessFrame()
    {
        scratch.Clear();
        scratch.AddRange(busy);
        foreach (var editor in scratch)
        {
            // An editor before it may have ended its work.
            if (editor.IsActiveAndEnabled && busy.Contains(editor)) editor.frame.Process();
            if (!editor.frame.HasWork) Remove(editor);
        }
        scratch.Clear();
    }
}
