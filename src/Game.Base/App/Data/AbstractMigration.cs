using Zarnock.Engine.Assets;

namespace Zarnock.Game.App;

/// <summary>A change of older data that is made once on each device. It sets <see cref="Completed"/> itself, when its work is done.</summary>
public abstract class AbstractMigration
{
    string Name => GetType().FullName!;
    string FileName => Path.Combine(Folders.Persistent, "migrations", $"{Name}_completed.json");

    public bool Completed
    {
        get => Preferences.GetInt($"Migration_{Name}_completed") != 0 || File.Exists(FileName);
        protected set
        {
            if (value) SafeFile.Write(FileName, "completed"u8);
            else SafeFile.Delete(FileName);
        }
    }

    /// <summary>Does the work, unless it was done in an earlier run.</summary>
    public void Start()
    {
        if (!Completed) Execute();
    }

    protected abstract void Execute();
}
