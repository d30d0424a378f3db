namespace Zarnock.Game.Save;

/// <summary>What to change in one record.</summary>
public sealed class SaveCommandRule
{
    /// <summary>The key under which the record is saved.</summary>
    public string DataModelType { get; set; } = "";

    /// <summary>The place in the record: "Items[0].Value".</summary>
    public string PropertyPath { get; set; } = "";

    /// <summary>What must be there, or is to be found or removed.</summary>
    public string ConditionValue { get; set; } = "";

    /// <summary>What comes there, or for numbers what is done with them: "+ 10".</summary>
    public string ReplacementValue { get; set; } = "";
    public SaveCommandOperation Operation { get; set; }

    /// <summary>When it can't be carried out, nothing of the whole command is.</summary>
    public bool IsRequired { get; set; }
}

public enum SaveCommandOperation
{
    Replace = 0,
    Remove = 1,
    Add = 2,
    ReplacePart = 3,
    NumericOperation = 4,
    TextReplace = 5,
    PatchObject = 6,
}
