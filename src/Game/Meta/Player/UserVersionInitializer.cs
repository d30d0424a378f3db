/*
 * Writes the running app version into the player's save: the start version only while it is empty,
 * the last version whenever it differs. When both are already in place, it leaves without saving.
 */
using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

/// <summary>Notes with which versions the player began and was here last.</summary>
public sealed class UserVersionInitializer(UserStorageModel userStorageModel) : IPreLoadInit
{
    public int Order => -100;

    public void PostLoadInit()
    {
        var (user, version) = (userStorageModel.Data, Device.Current.AppVersion);
        if (user.StartGameVersion != "" && user.LastGameVersion == version) return;
        if (user.StartGameVersion == "") user.StartGameVersion = version;
        user.LastGameVersion = version;
        userStorageModel.Save();
    }
}
