using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Game.Tests.App;
using Op = Zarnock.Game.Save.SaveCommandOperation;

namespace Zarnock.Game.Tests.Save;

public sealed class SaveCommandTests
{
    const string Record = """{"count":10,"speed":10.0,"name":"a red hat","list":["abc",3,"abc"],"object":{"a":0,"b":2},"none":null,"date":"2026-08-03T20:00:00.50+05:00"}""";

    [Theory]
    [InlineData(Op.Replace, "count", "10", "7", "7")]
    [InlineData(Op.Replace, "count", "5", "7", null)]
    [InlineData(Op.Replace, "none", "", "1", "1")]
    [InlineData(Op.Replace, "name", "a red hat", "\"x\"", "\"x\"")]
    [InlineData(Op.Remove, "list", "abc", "", "[3]")]
    [InlineData(Op.Remove, "list", "3", "", "[\"abc\",\"abc\"]")]
    [InlineData(Op.Remove, "list", "4", "", null)]
    [InlineData(Op.Remove, "count", "4", "", null)]
    [InlineData(Op.Add, "list", "", "{\"x\":1}", "[\"abc\",3,\"abc\",{\"x\":1}]")]
    [InlineData(Op.ReplacePart, "name", "red", "blue", "\"a blue hat\"")]
    [InlineData(Op.ReplacePart, "name", "green", "blue", null)]
    [InlineData(Op.ReplacePart, "date", ".50", "", "\"2026-08-03T20:00:00+05:00\"")]
    [InlineData(Op.Replace, "date", "2026-08-03T20:00:00.50+05:00", "null", "null")]
    [InlineData(Op.NumericOperation, "count", "", "+ 10", "20")]
    [InlineData(Op.NumericOperation, "count", "", "/ 4", "2")]
    [InlineData(Op.NumericOperation, "speed", "", "/4", "2.5")]
    [InlineData(Op.NumericOperation, "count", "", "/ 0", null)]
    [InlineData(Op.NumericOperation, "count", ">= 100", "= 1", null)]
    [InlineData(Op.NumericOperation, "count", "< 100", "= 1", "1")]
    [InlineData(Op.NumericOperation, "count", "", "500", "500")]
    [InlineData(Op.NumericOperation, "count", "", "== 5", null)]
    [InlineData(Op.NumericOperation, "name", "", "5", null)]
    [InlineData(Op.PatchObject, "object", "", "{\"a\":1,\"c\":[]}", "{\"a\":1,\"b\":2,\"c\":[]}")]
    [InlineData(Op.PatchObject, "object", "", "[1]", null)]
    [InlineData(Op.TextReplace, "", "red", "blue", "\"a blue hat\"")]
    [InlineData(Op.Replace, "lost", "", "1", null)]
    public void A_rule_changes_one_place_of_a_record_or_nothing(Op operation, string path, string condition, string replacement, string? expected)
    {
        var snapshot = new SaveSnapshot { SaveStorageDataList = [new() { Key = "Model", Data = Record }] };
        var rule = new SaveCommandRule { DataModelType = "Model", PropertyPath = path, ConditionValue = condition, ReplacementValue = replacement, Operation = operation };
        Assert.Equal(expected is not null, SaveCommandExecutor.ApplyRule(snapshot, rule));
        var changed = JsonTree.Parse<JObject>(snapshot.SaveStorageDataList[0].Data);
        if (expected is null) Assert.Equal(Record, changed.ToString(Formatting.None));
        else Assert.Equal(expected, changed.SelectToken(path == "" ? "name" : path)!.ToString(Formatting.None));
    }

    [Fact]
    public void A_command_is_carried_out_once_and_whole()
    {
        using var game = new StartedGame();
        game.Until(() => game.IsLoaded);
        var user = game.Container.Resolve<User>();
        user.CoinsCount = 5;
        var config = game.Container.Resolve<SaveCommandConfig>();
        config.IsEnableSaveCommand = true;

        Run("half", Rule("Zarnock.User", "+ 10"), Rule("Nobody", "+ 10", isRequired: true));
        Assert.Equal(5, user.CoinsCount);
        Run("nonsense", new SaveCommandRule { DataModelType = "Zarnock.User", PropertyPath = "Items", Operation = Op.Add, ReplacementValue = "{" });
        Run("whole", Rule("Nobody", "+ 10"), Rule("Zarnock.User", "+ 10"));
        Run("whole", Rule("Zarnock.User", "+ 10"));
        Assert.Equal((15, 15), (user.CoinsCount, user.CoinsCountReactive.CurrentValue));
        Assert.Equal(["whole"], game.Container.Resolve<SaveCommandStorageModel>().Data.ProcessedCommands);

        void Run(string id, params SaveCommandRule[] rules)
        {
            config.CommandData = new() { Id = id, Rules = [.. rules] };
            var waiter = game.Container.ResolveAll<IWaiter>().OfType<SaveCommandWaiter>().Single();
            Assert.True(game.Get(() => waiter.Execute(default)));
        }

        static SaveCommandRule Rule(string model, string change, bool isRequired = false) => new()
        {
            DataModelType = model, PropertyPath = "Items[0].Value", Operation = Op.NumericOperation, ReplacementValue = change, IsRequired = isRequired,
        };
    }

    [Fact]
    public void Every_record_comes_back_from_a_snapshot_as_it_was()
    {
        using var game = new StartedGame();
        game.Until(() => game.IsLoaded);
        var text = SaveUtils.GetCurrentsDataModelsString();
        SaveUtils.ApplyDataModelsFromSnapshot(SaveUtils.GetSaveSnapshotFromString(text));
        Assert.Empty(game.Errors);
        Assert.Equal(text, SaveUtils.GetCurrentsDataModelsString());
        Assert.Equal(game.Container.ResolveAll<DataModel>().Length, SaveUtils.GetSaveSnapshotFromString(text).SaveStorageDataList.Count);
        Assert.Equal($"Overload: storage length = {text.Length}", SaveUtils.GetCurrentsDataModelsString(limit: 10));
        Assert.Throws<FormatException>(() => SaveUtils.GetSaveSnapshotFromString("?"));
    }
}
