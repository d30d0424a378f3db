/*
 * Gives SaveCommandWaiter what it decides by: the remote switch, the command itself, and the
 * stored ids of commands already done. A command runs only while the switch is on and its id is
 * not listed.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

public sealed class SaveCommandConfig : RemoteConfig
{
    [field: RemoteBoolFieldGrowthbook("is_enable_save_command")] public bool IsEnableSaveCommand { get; set; }
    [field: RemoteJSONFieldGrowthbook("save_command_data", typeof(SaveCommandData))] public SaveCommandData CommandData { get; set; } = new();
}

/// <summary>Which commands were carried out on this device.</summary>
public sealed class SaveCommandStorage
{
    public List<string> ProcessedCommands { get; set; } = [];
}

[StoredAs("Zarnock.Save.SaveCommandStorageModel")]
public sealed class SaveCommandStorageModel : DataModel<SaveCommandStorage>, IAutoBindDataModel, IAutoLoadDataModel;
