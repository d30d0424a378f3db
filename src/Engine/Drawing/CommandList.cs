using System.Numerics;

namespace Zarnock.Engine.Drawing;

/// <summary>
/// Drawing steps, recorded now and run by <see cref="Gpu.Execute"/>, as often as wanted. Meshes and materials are read when the list runs;
/// matrices and per-draw values as they are when a draw is recorded. A cleared list keeps its memory, so recording each frame allocates nothing.
/// </summary>
public sealed class CommandList(string name = "")
{
    public const int AllPasses = -1;

    Command[] m_commands = new Command[16];
    Matrix4x4[] m_matrices = new Matrix4x4[8];
    readonly List<PropertyBlock> m_blocks = [];
    int m_count, m_matrixCount, m_blockCount, m_recordings;

    public string Name { get; } = name;

    public int Count => m_count;

    /// <summary>Draws go here from now on; null is the window. The old content is kept unless <paramref name="discard"/> is set.</summary>
    public void SetTarget(RenderTarget? target, int layer = 0, int mip = 0, bool discard = false)
    {
        if (target is not null) target.Check(new TextureRegion(0, 0, 0, 0, layer, mip));
        ref var command = ref Add(CommandKind.SetTarget);
        command.Object = target;
        (command.A, command.B, command.C) = (layer, mip, discard ? 1 : 0);
    }

    /// <summary>Fills the target, or what the scissor rectangle leaves of it. The colour is taken as it is: premultiply it.</summary>
    public void Clear(Color color = default, ClearFlags flags = ClearFlags.All, float depth = 1, int stencil = 0)
    {
        ref var command = ref Add(CommandKind.Clear);
        command.Vector = color;
        (command.A, command.B, command.C) = ((int)flags, BitConverter.SingleToInt32Bits(depth), stencil);
    }

    /// <summary>In pixels of the target, from its lower left corner.</summary>
    public void SetViewport(Rect pixels) => Add(CommandKind.SetViewport).Vector = new Vector4(pixels.X, pixels.Y, pixels.Width, pixels.Height);

    /// <summary>Nothing is drawn outside of these pixels until <see cref="DisableScissor"/>.</summary>
    public void SetScissor(Rect pixels)
    {
        ref var command = ref Add(CommandKind.SetScissor);
        command.Vector = new Vector4(pixels.X, pixels.Y, pixels.Width, pixels.Height);
        command.A = 1;
    }

    public void DisableScissor() => Add(CommandKind.SetScissor);

    public void SetViewProjection(in Matrix4x4 view, in Matrix4x4 projection)
    {
        ref var command = ref Add(CommandKind.SetViewProjection);
        command.A = Store(view);
        command.B = Store(projection);
    }

    public void SetGlobalInt(int id, int value) => Global(id).SetInt(id, value);
    public void SetGlobalFloat(int id, float value) => Global(id).SetFloat(id, value);
    public void SetGlobalVector(int id, Vector4 value) => Global(id).SetVector(id, value);
    public void SetGlobalMatrix(int id, in Matrix4x4 value) => Global(id).SetMatrix(id, value);
    public void SetGlobalTexture(int id, Texture? value) => Global(id).SetTexture(id, value);

    /// <param name="properties">Values for this draw alone; they win over the material's.</param>
    public void Draw(Mesh mesh, in Matrix4x4 objectToWorld, Material material, int subMesh = 0, int pass = AllPasses, PropertyBlock? properties = null)
    {
        ref var command = ref Add(CommandKind.Draw);
        command.Object = mesh;
        command.Material = material;
        command.A = Store(objectToWorld);
        command.B = subMesh;
        command.C = pass;
        command.D = -1;
        if (properties is null || properties.IsEmpty) return;
        command.D = m_blockCount;
        NextBlock().CopyFrom(properties);
    }

    /// <summary>Calls back when the list has come this far, on the main thread with the graphics context at hand.</summary>
    public void Invoke(Action<int, nint> callback, int eventId, nint data)
    {
        ref var command = ref Add(CommandKind.Invoke);
        command.Object = callback;
        command.A = eventId;
        command.Data = data;
    }

    public void IncrementUpdateCount(Texture texture) => Add(CommandKind.IncrementUpdateCount).Object = texture;

    public void Clear()
    {
        m_commands.AsSpan(0, m_count).Clear();
        m_count = m_matrixCount = m_blockCount = 0;
        m_recordings++;
    }

    /// <summary>Adds which recording the list holds, and the state of the meshes and materials that it would read if it ran now.</summary>
    internal void AddTo(ref HashCode fingerprint)
    {
        fingerprint.Add((m_recordings, m_count));
        foreach (ref readonly var command in Commands)
        {
            if (command is not { Object: Mesh mesh, Material: { } material }) continue;
            mesh.AddTo(ref fingerprint, command.B);
            fingerprint.Add(material.State);
        }
    }

    internal ReadOnlySpan<Command> Commands => m_commands.AsSpan(0, m_count);

    internal ref readonly Matrix4x4 Matrix(int i) => ref m_matrices[i];

    internal PropertyBlock? Block(int i) => i < 0 ? null : m_blocks[i];

    ref Command Add(CommandKind kind)
    {
        if (m_count == m_commands.Length) Array.Resize(ref m_commands, m_count * 2);
        ref var command = ref m_commands[m_count++];
        command.Kind = kind;
        return ref command;
    }

    int Store(in Matrix4x4 matrix)
    {
        if (m_matrixCount == m_matrices.Length) Array.Resize(ref m_matrices, m_matrixCount * 2);
        m_matrices[m_matrixCount] = matrix;
        return m_matrixCount++;
    }

    PropertyBlock NextBlock()
    {
        if (m_blockCount == m_blocks.Count) m_blocks.Add(new PropertyBlock());
        var block = m_blocks[m_blockCount++];
        block.Clear();
        return block;
    }

    PropertyBlock Global(int id)
    {
        ref var command = ref Add(CommandKind.SetGlobal);
        command.A = id;
        command.B = m_blockCount;
        return NextBlock();
    }
}
