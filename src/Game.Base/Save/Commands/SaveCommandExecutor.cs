/*
 * Applies the rules of a command to a snapshot of the saved records, which are held as JSON text.
 * Execute takes the snapshot, and ApplyRule finds the record by its key and passes the rule to the
 * method for its operation. Except for the text replacement, these methods edit the parsed tree in
 * place, and ApplyRule then turns the tree back into text. A false result stops the command if the
 * rule is required; otherwise the changed records go back through SaveUtils at the end.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Changes saves by rules: on a snapshot first, so that either all that is required is done or nothing.</summary>
public static class SaveCommandExecutor
{
    const string Prefix = "[SaveCommandExecutor] ";

    /// <summary>
    /// The order matters, as the first match is taken: with "&gt;" before "&gt;=", the condition
    /// "&gt;= 100" would leave "= 100", which is no number.
    /// </summary>
    static readonly string[] s_comparisons = [">=", "<=", "!=", ">", "<", "=="];

    /// <summary>True when the command was carried out.</summary>
    public static bool Execute(SaveCommandData command)
    {
        if (command.Rules.Count == 0) return Fail("Command is null or has no rules");
        var snapshot = SaveUtils.GetCurrentsDataModels();
        // The texts before the first rule. They are compared by content, so a record that later
        // rules bring back to its old text counts as untouched too.
        var before = snapshot.SaveStorageDataList.ToDictionary(record => record.Key, record => record.Data);
        // Each rule works on what the ones before it left. One that is not required may fail
        // without stopping the rest, so the command can succeed with no change at all.
        foreach (var rule in command.Rules)
            if (!ApplyRule(snapshot, rule) && rule.IsRequired) return Fail($"Required rule failed: {rule.DataModelType}.{rule.PropertyPath}. Aborting.");
        // What no rule has touched keeps the very object that others hold.
        snapshot.SaveStorageDataList.RemoveAll(record => record.Data == before[record.Key]);
        SaveUtils.ApplyDataModelsFromSnapshot(snapshot);
        return true;
    }

    /// <summary>True when the rule changed the snapshot.</summary>
    internal static bool ApplyRule(SaveSnapshot snapshot, SaveCommandRule rule)
    {
        if (snapshot.SaveStorageDataList.Find(record => record.Key == rule.DataModelType) is not { } entry) return Fail($"DataModel not found: {rule.DataModelType}");
        // Works on the raw text, so it comes before the parsing and ignores the property path.
        if (rule.Operation == SaveCommandOperation.TextReplace) return ApplyTextReplace(entry, rule);
        var record = JsonTree.Parse<JObject>(entry.Data);
        if (record.SelectToken(rule.PropertyPath) is not { } value) return Fail($"Property not found: {rule.PropertyPath} in {rule.DataModelType}");
        var isDone = rule.Operation switch
        {
            SaveCommandOperation.Replace => ApplyReplace(value, rule),
            SaveCommandOperation.Remove => ApplyRemove(value, rule),
            SaveCommandOperation.Add => ApplyAdd(value, rule),
            SaveCommandOperation.ReplacePart => ApplyReplacePart(value, rule),
            SaveCommandOperation.NumericOperation => ApplyNumericOperation(value, rule),
            SaveCommandOperation.PatchObject => ApplyPatchObject(value, rule),
            _ => false,
        };
        // The value is a node of this tree, so writing out the whole tree picks up the change.
        // After a refused rule the old text stays.
        if (isDone) entry.Data = record.ToString();
        return isDone;
    }

    static bool ApplyReplace(JToken value, SaveCommandRule rule)
    {
        // Both sides are compact JSON, so white space doesn't count, but the order of members and
        // the form of numbers do: 1.0 is not equal to 1.
        var (current, expected) = (value.ToString(Formatting.None), NormalizeJsonValue(rule.ConditionValue));
        if (current != expected) return Refuse($"Condition not met: current={current}, expected={expected}");
        // Unlike the condition, the replacement must be valid JSON, so a string needs its own
        // quotes. A parse error here leaves Execute before anything is applied, even if the rule
        // is not required.
        value.Replace(JsonTree.Parse<JToken>(rule.ReplacementValue));
        return Done($"Replaced: {expected} -> {rule.ReplacementValue}");
    }

    static bool ApplyRemove(JToken value, SaveCommandRule rule)
    {
        if (value is not JArray array) return Fail($"Remove requires array at path: {rule.PropertyPath}");
        var unwanted = NormalizeJsonValue(rule.ConditionValue);
        // Collected into an array first, because removing items while going through the JSON array
        // would disturb the enumeration. Every equal item goes, not just the first.
        var found = array.Where(item => item.ToString(Formatting.None) == unwanted).ToArray();
        if (found.Length == 0) return Refuse($"Value not found in array: {unwanted}");
        foreach (var item in found) item.Remove();
        return Done($"Removed {found.Length} item(s) matching: {unwanted}");
    }

    static bool ApplyAdd(JToken value, SaveCommandRule rule)
    {
        if (value is not JArray array) return Fail($"Add requires array at path: {rule.PropertyPath}");
        array.Add(JsonTree.Parse<JToken>(rule.ReplacementValue));
        return Done($"Added to array: {rule.ReplacementValue}");
    }

    static bool ApplyReplacePart(JToken value, SaveCommandRule rule)
    {
        if (value is not JValue { Value: string text } place) return Fail($"ReplacePart requires string at path: {rule.PropertyPath}");
        // The empty text is refused first: every string contains it, and Replace throws on it. All
        // occurrences are replaced: "a-b-a" with "a" to "c" becomes "c-b-c".
        if (rule.ConditionValue == "" || !text.Contains(rule.ConditionValue)) return Refuse($"Substring not found: \"{rule.ConditionValue}\" in \"{text}\"");
        place.Value = text.Replace(rule.ConditionValue, rule.ReplacementValue);
        return Done($"ReplacePart: \"{text}\" -> \"{place.Value}\"");
    }

    /// <summary>
    /// Searches the whole record, names of members included. White space counts, and a record that
    /// an earlier rule edited as a tree is indented by then.
    /// </summary>
    static bool ApplyTextReplace(SaveStorageData entry, SaveCommandRule rule)
    {
        if (rule.ConditionValue == "") return Fail("TextReplace requires ConditionValue (text to find)");
        if (!entry.Data.Contains(rule.ConditionValue)) return Refuse($"Text not found in JSON: \"{rule.ConditionValue}\"");
        entry.Data = entry.Data.Replace(rule.ConditionValue, rule.ReplacementValue);
        return Done($"TextReplace: replaced \"{rule.ConditionValue}\" -> \"{rule.ReplacementValue}\"");
    }

    static bool ApplyNumericOperation(JToken value, SaveCommandRule rule)
    {
        if (value is not JValue { Type: JTokenType.Integer or JTokenType.Float } place) return Fail($"NumericOperation requires number at path: {rule.PropertyPath}");
        var number = place.Value<double>();
        if (rule.ConditionValue != "" && !CheckNumericCondition(number, rule.ConditionValue)) return Refuse($"Condition not met: {number} {rule.ConditionValue}");
        if (rule.ReplacementValue == "") return Fail("NumericOperation requires ReplacementValue (e.g. \"+ 10\", \"* 2\", \"= 500\")");

        var operation = rule.ReplacementValue.Trim();
        // A leading sign is always the operation, never part of the number: with 10 stored, "-5"
        // gives 5, while "= -5" stores -5. Without a sign the number is stored as it is.
        var sign = operation.IndexOfAny(['=', '+', '-', '*', '/']) == 0 ? operation[0] : ' ';
        if (!TryParse(sign == ' ' ? operation : operation[1..], out var operand)) return Fail($"Cannot parse {(sign is ' ' or '=' ? "value" : "operand")}: {operation}");
        if (sign == '/' && operand == 0) return Fail("Division by zero");
        var result = sign switch { '+' => number + operand, '-' => number - operand, '*' => number * operand, '/' => number / operand, _ => operand };
        // An integer stays an integer, with the fraction cut off: 7 with "/ 2" becomes 3. Without
        // the cast to object, both branches would become double and the member would turn into a
        // float.
        place.Value = place.Type == JTokenType.Integer ? (object)(long)result : result;
        return Done($"NumericOperation: {number} -> {result}");
    }

    static bool ApplyPatchObject(JToken value, SaveCommandRule rule)
    {
        if (value is not JObject target) return Fail($"PatchObject requires object at path: {rule.PropertyPath}");
        if (rule.ReplacementValue == "") return Fail("PatchObject requires ReplacementValue (JSON object to merge)");
        JObject patch;
        try
        {
            patch = JsonTree.Parse<JObject>(rule.ReplacementValue);
        }
        catch (JsonException)
        {
            return Fail($"Cannot parse ReplacementValue as JSON object: {rule.ReplacementValue}");
        }
        // Merges the top level only: {"a":{"x":1,"y":2}} patched with {"a":{"x":5}} loses y.
        // Members that the patch doesn't name stay, and a null in it is stored as null.
        foreach (var (name, member) in patch) target[name] = member;
        return Done($"PatchObject: merged {patch.Count} field(s) into {rule.PropertyPath}");
    }

    /// <summary>"&gt;= 100" and the like. What can't be read holds for no number.</summary>
    static bool CheckNumericCondition(double number, string condition)
    {
        condition = condition.Trim();
        var sign = Array.Find(s_comparisons, condition.StartsWith);
        // A condition without a sign, such as "100", is not taken for equality but fails.
        if (sign is null || !TryParse(condition.RemovePrefix(sign), out var limit)) return false;
        return sign switch
        {
            ">=" => number >= limit, "<=" => number <= limit, "!=" => number != limit, ">" => number > limit, "<" => number < limit, _ => number == limit,
        };
    }

    /// <summary>A text as JSON without white space: what is no JSON is taken for a string.</summary>
    static string NormalizeJsonValue(string text)
    {
        // An empty condition therefore matches a JSON null, not an empty string.
        if (text == "") return "null";
        try
        {
            return JsonTree.Parse<JToken>(text).ToString(Formatting.None);
        }
        catch (JsonException)
        {
            // So abc matches the string "abc" without quotes, but 5 parses as a number: to match
            // the string "5", the condition must carry the quotes.
            return $"\"{text}\"";
        }
    }

    /// <summary>
    /// The same on a device of any language: "1.5" has a decimal point, while a comma only groups
    /// digits, so "1,000" is 1000.
    /// </summary>
    static bool TryParse(string text, out double number) =>
        double.TryParse(text.Trim(), NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out number);

    static bool Done(string message)
    {
        Log.Info(Prefix + message);
        return true;
    }

    /// <summary>
    /// For a rule that fits the record but whose condition or search text doesn't match; Fail is
    /// for one that can't be applied. Both count as failure for a required rule.
    /// </summary>
    static bool Refuse(string message)
    {
        Log.Info(Prefix + message);
        return false;
    }

    static bool Fail(string message)
    {
        Log.Warning(Prefix + message);
        return false;
    }
}
