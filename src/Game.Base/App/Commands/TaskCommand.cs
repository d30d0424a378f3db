namespace Zarnock.Game.App;

/// <summary>A command around an async method.</summary>
public sealed class TaskCommand(Func<CancellationToken, Task<bool>> task) : AbstractCommand
{
    /// <summary>What the command is called in logs, in place of its class.</summary>
    public string OverrideName { get; set; } = "";

    public override string ToString() => OverrideName.Length > 0 ? OverrideName : base.ToString()!;

    protected override Task<bool> ExecuteInternal(CancellationToken token) => task(token);
}
