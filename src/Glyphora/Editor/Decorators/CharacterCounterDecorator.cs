using Zarnock.Engine;

namespace Halvane;

/// <summary>Shows "12", or "12/100" behind a <see cref="LengthLimitBehavior"/>.</summary>
[TypeGroup("Support", 1), TypeDescription("Live length count, optionally against the limit")]
public sealed partial class CharacterCounterDecorator : FieldDecorator
{
    [StateProperty(nameof(NotifyChanged))] GlyphoraBase? target;

    /// <summary>From the limit on: at "10/10" it says that there is no room for more.</summary>
    [StateProperty(nameof(NotifyChanged))] Color overflowColor = new(1, 0, 0, 1);

    BorrowedText shown;

    /// <summary>What was last counted: counting goes through the whole text.</summary>
    (int Version, LengthLimit Limit)? counted;

    protected override void OnAttach() => (shown, counted) = (new(target), null);
    protected override void OnDetach() => shown.Show(null);

    protected override void OnFieldState(in FieldState state)
    {
        if (target is null || counted == (Editable.Version, state.LengthLimit)) return;
        counted = (Editable.Version, state.LengthLimit);
        var max = state.LengthLimit.Max;
        var count = TextMeasure.Count(Editable.PlainText, max > 0 ? state.LengthLimit.Unit : TextLengthUnit.Graphemes);
        shown.Show(max > 0 ? $"{count}/{max}" : $"{count}", max > 0 && count >= max ? overflowColor : null);
    }
}
