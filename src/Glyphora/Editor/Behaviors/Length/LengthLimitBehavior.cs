namespace Halvane;

/// <summary>Cuts what is inserted to what still fits. A text that is too long already stays so, and can be shortened.</summary>
[TypeGroup("Filtering"), TypeDescription("Cap the field length (grapheme clusters by default) and publish the cap for a counter")]
public sealed partial class LengthLimitBehavior : EditBehavior
{
    /// <summary>0 for none.</summary>
    [NumberStateProperty(nameof(NotifyChanged), Min = 0)] int limit;

    [StateProperty(nameof(NotifyChanged))] TextLengthUnit unit;

    Saved<LengthLimit> savedLimit;
    GraphemeCountCache graphemeCache;

    protected override void OnEnable()
    {
        base.OnEnable();
        Editable.EditApplied += OnEditApplied;
        Editable.LengthLimit = savedLimit.Capture(Editable.LengthLimit, new(limit, unit));
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Editable.EditApplied -= OnEditApplied;
        Editable.LengthLimit = savedLimit.Restore();
        graphemeCache.Invalidate();
    }

    protected override void Filter(ref InputEdit edit)
    {
        if (limit < 1 || string.IsNullOrEmpty(edit.text)) return;
        var (document, replaced) = (Editable.PlainText, Editable.ToPlainText(edit.insertCodepointIndex, edit.replacedCodepoints));
        var countsGraphemes = unit is TextLengthUnit.Graphemes;
        var seen = Editable.SeenOf(edit.text);
        if (countsGraphemes && graphemeCache.PredictCount(document, replaced, seen) <= limit) return;

        var total = countsGraphemes ? graphemeCache.Count(document) : TextMeasure.Count(document, unit);
        var budget = limit - total + TextMeasure.CountRange(document, replaced.start, replaced.length, unit);
        var kept = TextMeasure.TruncatedCharLength(seen, budget, unit);
        // What is inserted may part characters that were joined, and so make more of them.
        while (countsGraphemes && kept > 0 && graphemeCache.PredictCount(document, replaced, seen[..kept]) > limit)
            kept = TextMeasure.TruncatedCharLength(seen, --budget, unit);
        if (kept == seen.Length) return;
        // Markup that is too long comes without its tags: cut apart, they would be text.
        if (kept > 0) edit.text = seen[..kept];
        else edit.Rejected = true;
    }

    void OnEditApplied(EditShape shape)
    {
        // Where markup is edited, the shape is that of the markup.
        if (Editable.HasMarkupView) graphemeCache.Invalidate();
        else graphemeCache.CommitEdit(Editable.PlainText, shape);
    }
}
