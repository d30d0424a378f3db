using Halvane;

namespace Outside;

/// <summary>A behavior of a field: numbers are typed with the comma of the country, and with no more decimals than it allows.</summary>
public sealed partial class CommaBehavior : EditBehavior
{
    [StateProperty(nameof(NotifyChanged))] int decimals = 2;

    protected override void Filter(ref InputEdit edit)
    {
        edit.text = edit.text?.Replace('.', ',');
        var written = edit.document.Read(0, edit.document.CodepointCount) + edit.text;
        edit.Rejected = written.IndexOf(',') is >= 0 and var comma && (written.Length - comma - 1 > decimals || written.LastIndexOf(',') != comma);
    }
}
