using Zarnock.Engine;

namespace Halvane;

[TypeGroup("Support"), TypeDescription("Helper text below the field that becomes the validation message on error")]
public sealed partial class SupportingTextDecorator : FieldDecorator
{
    [StateProperty(nameof(NotifyChanged))] GlyphoraBase? target;
    [StateProperty(nameof(NotifyChanged))] string? helper;
    [StateProperty(nameof(NotifyChanged))] Color errorColor = new(1, 0, 0, 1);

    BorrowedText shown;

    protected override void OnAttach() => shown = new(target);
    protected override void OnDetach() => shown.Show(helper ?? "");

    protected override void OnFieldState(in FieldState state)
    {
        if (state.Validation is { IsValid: false, Message: not "" and var message }) shown.Show(message, errorColor);
        else shown.Show(helper ?? "");
    }
}
