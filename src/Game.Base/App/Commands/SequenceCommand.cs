using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>
/// Commands that run one after another, up to the first that fails. Each runs at most once: executing the sequence again goes on with those
/// that are left.
/// </summary>
public sealed class SequenceCommand : MacroCommand
{
    readonly Queue<AbstractCommand> m_commands = new();

    public override void Add(AbstractCommand command) => m_commands.Enqueue(command);

    protected override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        while (m_commands.TryDequeue(out var command))
        {
            try
            {
                if (await command.Execute(token)) continue;
                if (!token.IsCancellationRequested) Log.Error($"Error while executing command {command}");
            }
            catch (Exception e)
            {
                Log.Write(new(LogSeverity.Error, $"Error while executing command {command}: {e}", e));
            }
            return false;
        }
        return true;
    }

    public sealed class Factory : Factory<SequenceCommand>;
}
