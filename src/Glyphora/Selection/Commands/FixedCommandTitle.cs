namespace Halvane;

public sealed partial class FixedCommandTitle : ICommandTitle
{
    [StateProperty(nameof(NotifyChanged))] string? text;

    public FixedCommandTitle() { }
    public FixedCommandTitle(string? text) => this.text = text;

    public event Action? Changed;

    void NotifyChanged() => Changed?.Invoke();
}
