using System.ComponentModel;
using Zarnock.Game.App;

namespace Zarnock.Game.DebugTools;

public sealed class UserDebugPanel(User user)
{
    [Category("User"), Increment(100), NumberRange(0, 1e9)]
    public double CoinsCount
    {
        get => user.CoinsCount;
        set
        {
            user.CoinsCount = value;
            Save();
        }
    }

    [Category("User")]
    public void Save() => user.Save();
}
