using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Carries out a command that came with the remote settings, once.</summary>
sealed class SaveCommandWaiter(SaveCommandConfig config, SaveCommandStorageModel storage) : AbstractWaiter
{
    public override int Order => -65;

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (config is not { IsEnableSaveCommand: true, CommandData: { } command }) return true;
        if (storage.Data.ProcessedCommands.Contains(command.Id))
        {
            Log.Warning($"[SaveCommandExecutor] Команда с Id ({command.Id}) уже была обработана, обработка команды отменена!");
            return true;
        }
        try
        {
            if (SaveCommandExecutor.Execute(command))
            {
                storage.Data.ProcessedCommands.Add(command.Id);
                storage.Save();
                // Binary records are written in this very frame. Were the id written later, an end in between would have it all done twice.
                await SaveUtils.WhenSaved();
            }
        }
        catch (Exception e)
        {
            // A command that makes no sense changes nothing.
            Log.Exception(e);
        }
        return true;
    }
}
