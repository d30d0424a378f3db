using System.Reflection;
using MemoryPack;
using Newtonsoft.Json.Serialization;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Testing;

namespace Zarnock.Game.Tests.Save;

public sealed class StoredNamesTests
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    [Fact]
    public void Every_stored_name_stays() => AssertListed("StoredNames.txt", Names);

    /// <summary>A save is read by the names of its members, or by their places in a binary record.</summary>
    [Fact]
    public void Every_stored_member_keeps_its_name_and_its_place() => AssertListed("StoredMembers.txt",
        from name in Names
        where !name.EndsWith("+Data", StringComparison.Ordinal)
        from line in MembersOf(StoredNames.Find($"{name}+Data") ?? StoredNames.Find(name), name, [])
        select line);

    /// <summary>A progress goes to another computer as JSON, and most records are kept in binary.</summary>
    [Fact]
    public void What_a_record_keeps_in_its_own_file_goes_along_in_a_snapshot()
    {
        foreach (var record in GameTypes.With<MemoryPackableAttribute>())
        {
            if (SaveJson.Settings.ContractResolver!.ResolveContract(record) is not JsonObjectContract json) continue;
            var members = record.GetMembers(Own).Where(m => m.IsDefined(typeof(MemoryPackOrderAttribute)));
            // Another member may write it, by its name.
            var lost = members.Select(m => m.Name).Except(json.Properties.Where(p => !p.Ignored).SelectMany(p => new[] { p.UnderlyingName, p.PropertyName }));
            Assert.True(!lost.Any(), $"{record.Name}: {string.Join(", ", lost)}");
        }
    }

    static IEnumerable<string> Names => StoredNames.All.Where(name => GameTypes.Rooms.Contains(StoredNames.Find(name)!.Assembly));

    static void AssertListed(string file, IEnumerable<string> stored)
    {
        var list = File.ReadAllLines(SourceFile.Beside(file)).Where(line => line.Length > 0).ToHashSet();
        string[] changes = [.. list.Except(stored).Select(line => $"Gone: {line}"), .. stored.Except(list).Select(line => $"New: {line}")];
        Assert.True(changes is [], $"""
            {string.Join('\n', changes)}
            Saves are read by these names, and binary ones by the numbers behind them. What is new belongs into {SourceFile.Beside(file)}.
            What has gone is lost to whoever has played before: give it back its name and its number, and never remove it from the list.
            """);
    }

    static IEnumerable<string> MembersOf(Type? type, string path, Type[] above)
    {
        if (type is null || above.Contains(type)) return [];
        return SaveJson.Settings.ContractResolver!.ResolveContract(type) switch
        {
            JsonArrayContract list => MembersOf(list.CollectionItemType, path + "[]", above),
            JsonDictionaryContract map => MembersOf(map.DictionaryValueType, path + "[]", above),
            JsonObjectContract record when GameTypes.Rooms.Contains(type.Assembly) =>
                from member in record.Properties
                where !member.Ignored
                let name = $"{path}.{member.PropertyName}"
                // Another member may write it into JSON, by its name.
                let stored = type.GetMembers(Own).Where(one => one.Name == member.UnderlyingName || one.Name == member.PropertyName)
                let place = string.Concat(stored.SelectMany(one => one.GetCustomAttributes<MemoryPackOrderAttribute>()).Select(order => $" {order.Order}"))
                from line in MembersOf(member.PropertyType, name, [.. above, type]).Prepend(name + place)
                select line,
            _ => [],
        };
    }
}
