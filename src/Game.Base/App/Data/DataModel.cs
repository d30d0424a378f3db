using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Save;

namespace Zarnock.Game.App;

/// <summary>
/// What one feature keeps from one start of the game to the next. The container holds one instance of each class; the feature changes its
/// data and calls <see cref="Save"/>.
/// </summary>
public abstract class DataModel : IPersistence
{
    [Inject] readonly SaveDataCommand.Factory m_saveCommands = null!;
    [Inject] readonly LoadDataCommand.Factory m_loadCommands = null!;

    /// <summary>False until the stored data is there, or the defaults of a first start.</summary>
    public ReactiveProperty<bool> Loaded { get; } = new(false);

    /// <summary>The name under which the data is stored: that of <see cref="StoredAsAttribute"/>.</summary>
    public virtual string SaveKey => StoredNames.Of(GetType());

    /// <summary>Nothing was stored yet: fill in what a first start needs beyond the defaults.</summary>
    public virtual void OnCreated() { }

    public abstract object Persistence { get; set; }

    /// <summary>The writing of a file that belongs to this model alone. Ends when all that was saved is on the disk, or can't be written now.</summary>
    internal virtual Task Saving => Task.CompletedTask;

    /// <summary>Null without such a file.</summary>
    internal virtual FileWriter? Writer => null;

    /// <summary>Keeps the data as it is now. Call it after every change that must last. Before it was loaded there is nothing to keep.</summary>
    public void Save()
    {
        if (Loaded.Value) SaveLoaded();
        else Log.Error($"{GetType().Name} was to be saved before it was loaded. What is stored stays.");
    }

    /// <summary>For a count that grows every second: it may be written up to a minute later, but no later than the game ends.</summary>
    public virtual void SaveLater() => Save();

    protected virtual void SaveLoaded() => m_saveCommands.Create(this).Execute().Forget();

    /// <summary>Begins to load; <see cref="Loaded"/> tells when it is done.</summary>
    public void Load() => LoadAsync().Forget();

    /// <summary>False when there is neither stored data nor a way to begin anew.</summary>
    public virtual Task<bool> LoadAsync() => GetLoader().Execute();

    public AbstractCommand GetLoader() => m_loadCommands.Create(this);

    /// <summary>Binds one object of a data model's class, under its class and as one of all data models.</summary>
    public static void BindData<T>(Container container) where T : DataModel, new() => BindData(container, typeof(T));

    public static void BindData(Container container, Type type)
    {
        var model = Activator.CreateInstance(type, nonPublic: true)!;
        container.Bind(type, [type, typeof(IPersistence), typeof(DataModel)]).From(model);
        container.QueueInject(model);
    }
}

/// <summary>A data model with its record: a plain class whose constructor gives the defaults.</summary>
public abstract class DataModel<T> : DataModel where T : class, new()
{
    public T Data { get; private set; } = new();

    public override object Persistence
    {
        get => Data;
        set => Data = (T)value;
    }
}

/// <summary>Marks a data model that the container holds without anybody binding it.</summary>
public interface IAutoBindDataModel;

/// <summary>Marks a bound data model that is loaded at the start, before the features begin.</summary>
public interface IAutoLoadDataModel;
