/*
 * Offers the platform's text actions as menu entries. AddEntries queries them and gives each entry
 * its index in the list as variant; RunEntry looks that index up in the same list, so it must
 * belong to the latest menu. The action's answer arrives later in a callback, which replaces the
 * captured selection or, without an answer or an editable text, clears it.
 */
using Zarnock.Engine;

namespace Halvane;

[TypeDescription("The platform's own actions on the selected text: apps such as Translate (Android); Look Up, Translate and Share (iOS 16+ system menu)")]
public sealed partial class SystemTextActions : TextCommandSource
{
    /// <summary>Those of the menu that was shown last.</summary>
    [NonSerialized] IReadOnlyList<PlatformTextProcessor> processors = [];

    public override bool HandsOffSelection => true;

    public override void AddEntries(in TextCommandContext context, TextMenuEntries entries)
    {
        if (!context.CanCopy) return;
        processors = NativeSelectionUI.QueryTextProcessors();
        for (var i = 0; i < processors.Count; i++) entries.Items.Add(new(this, i, processors[i].Label, null, KeepsMenu: false, IsActive: false, IsEnabled: true));
    }

    public override void RunEntry(in TextCommandContext context, int variant)
    {
        if (!context.CanCopy) return;
        // As an unsigned number a negative variant is larger than any count, so one comparison
        // covers both ends.
        if ((uint)variant >= processors.Count) throw new ArgumentOutOfRangeException(nameof(variant));
        var (selectable, handedOff) = (context.Selectable, context.Selectable.Selection);
        // Captured before the action starts, so that an edit made meanwhile is noticed by the
        // editor's version. Null marks a text that can only be read.
        CapturedSelection? captured = context.CanEdit ? context.CaptureSelection() : null;
        NativeSelectionUI.ProcessText(processors[variant].Component, selectable.GetSelectedText(), readOnly: captured is null, result =>
        {
            if (result is null || captured is null) EndHandedOff(selectable, handedOff);
            else if (!captured.Value.Replace(result))
                Log.Warning("[Glyphora] SystemTextActions: the field changed while the app was open, so the app's result was not applied.");
        });
    }

    static void EndHandedOff(GlyphoraSelectable selectable, TextSelection handedOff)
    {
        // A selection made while the action was open differs from the one handed off and is kept.
        if (EngineObject.Exists(selectable) && selectable.Selection == handedOff) selectable.ClearSelection(SelectionEvents.Command);
    }
}
