using System.Runtime.CompilerServices;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Tests.Save;

public sealed class StoredNamesTests
{
    /// <summary>Saves out there rely on every name that was ever released. Add new ones to the list; never change or remove one.</summary>
    [Fact]
    public void Every_stored_name_stays()
    {
        var list = File.ReadAllLines(Path.Combine(Path.GetDirectoryName(ThisFile())!, "StoredNames.txt")).Where(line => line.Length > 0);
        var names = StoredNames.All.Where(name => GameTypes.Rooms.Contains(StoredNames.Find(name)!.Assembly));
        Assert.Equal(list.Order(StringComparer.Ordinal), names.Order(StringComparer.Ordinal));
    }

    static string ThisFile([CallerFilePath] string path = "") => path;
}
