using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Commands that run side by side. All of them must succeed.</summary>
public sealed class ParallelCommand : MacroCommand
{
    readonly List<AbstractCommand> m_commands = [];

    public override void Add(AbstractCommand command) => m_commands.Add(command);

    protected override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        try
        {
            // One by one as they end: the first error ends the wait, however long the others take.
            var (running, isSuccess) = (m_commands.ConvertAll(command => command.Execute(token)), true);
            while (running.Count > 0)
            {
                var ended = await Task.WhenAny(running);
                running.Remove(ended);
                isSuccess &= await ended;
            }
            return isSuccess;
        }
        catch (Exception e)
        {
            Log.Write(new(LogSeverity.Error, $"Error on execute command: {e}. Parallel command failed.", e));
            return false;
        }
    }

    public sealed class Factory : Factory<ParallelCommand>;
}
