/*
 * Offers the player's coins and the save archive as console options and actions, passing the work
 * on to User, GetReward and BinarySaveUtils.
 */
using System.ComponentModel;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.DebugTools;

public sealed class UserDebugPanel(User user)
{
    const string Group = "User", Saves = "Saves";

    /// <summary>
    /// At 50 coins, one step down gives -50, which is raised to 0.
    /// </summary>
    [Category(Group), Increment(100), NumberRange(0, 1e9)]
    public double CoinsCount
    {
        get => user.CoinsCount;
        set
        {
            user.CoinsCount = value;
            // Every edit is saved at once, with no separate press of Save.
            Save();
        }
    }

    [Category(Group)]
    public void Save() => user.Save();

    /// <summary>By the way that rewards take.</summary>
    [Category(Group)]
    public void GiveHundredCoins() => new GetReward(user).Apply(new CoinsRewardConfig("Coins", 100));

    [Category(Saves)] public string Archive => BinarySaveUtils.ZipFilePath;
    [Category(Saves)] public void PackSaves() => BinarySaveUtils.CreateSaveZipFile();

    /// <summary>They count from the next start on.</summary>
    [Category(Saves)] public void UnpackSaves() => BinarySaveUtils.ApplySaveZipFile();
}
