using System.Reflection;
using MemoryPack;
using Newtonsoft.Json.Serialization;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Save;

public sealed class StoredNamesTests
{
    /// <summary>Saves out there rely on every name that was ever released. Add new ones to the list; never change or remove one.</summary>
    [Fact]
    public void Every_stored_name_stays()
    {
        var list = File.ReadAllLines(SourceFile.Beside("StoredNames.txt")).Where(line => line.Length > 0);
        var names = StoredNames.All.Where(name => GameTypes.Rooms.Contains(StoredNames.Find(name)!.Assembly));
        Assert.Equal(list.Order(StringComparer.Ordinal), names.Order(StringComparer.Ordinal));
    }

    /// <summary>A progress goes to another computer as JSON, and most records are kept in binary.</summary>
    [Fact]
    public void What_a_record_keeps_in_its_own_file_goes_along_in_a_snapshot()
    {
        foreach (var record in GameTypes.With<MemoryPackableAttribute>())
        {
            if (SaveJson.Settings.ContractResolver!.ResolveContract(record) is not JsonObjectContract json) continue;
            var members = record.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(m => m.IsDefined(typeof(MemoryPackOrderAttribute)));
            // Another member may write it, by its name.
            var lost = members.Select(m => m.Name).Except(json.Properties.Where(p => !p.Ignored).SelectMany(p => new[] { p.UnderlyingName, p.PropertyName }));
            Assert.True(!lost.Any(), $"{record.Name}: {string.Join(", ", lost)}");
        }
    }
}
