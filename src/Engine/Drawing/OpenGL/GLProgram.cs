/*
 * Turns one pass and variant of a ShaderSource into a linked program and a table of its uniforms.
 * The public Compile makes both shaders, links them and passes the result to FindUniforms; a
 * failure to compile or link throws a ShaderException whose log has gone through
 * ShaderSource.Explain. Whoever takes the program deletes it by its Name, since nothing here does
 * so after success.
 */
using Silk.NET.OpenGL;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>One compiled pass and variant of a shader.</summary>
sealed class GLProgram
{
    GLProgram(uint name, GLUniform[] uniforms)
    {
        Name = name;
        Uniforms = uniforms;
    }

    public uint Name { get; }
    public GLUniform[] Uniforms { get; }

    /// <summary>The last one that was drawn with it, as the <see cref="OpenGLGpu"/> counts.</summary>
    public int LastPicture { get; set; }

    /// <exception cref="ShaderException">With the compiler's messages, by file and line.</exception>
    public static GLProgram Compile(GL gl, GLState state, ShaderSource source, int pass, uint variant)
    {
        var program = gl.CreateProgram();
        var vertex = Compile(gl, source, ShaderType.VertexShader, source.Compose(pass, fragment: false, variant));
        var fragment = Compile(gl, source, ShaderType.FragmentShader, source.Compose(pass, fragment: true, variant));
        gl.AttachShader(program, vertex);
        gl.AttachShader(program, fragment);
        gl.LinkProgram(program);
        // What is still attached isn't deleted.
        foreach (var shader in (ReadOnlySpan<uint>)[vertex, fragment])
        {
            gl.DetachShader(program, shader);
            gl.DeleteShader(shader);
        }
        // A failed link still leaves a program object, so its log is read before it is deleted.
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
        {
            var message = source.Explain(gl.GetProgramInfoLog(program));
            gl.DeleteProgram(program);
            throw new ShaderException($"Shader \"{source.Name}\" does not link: {message}");
        }
        return new GLProgram(program, FindUniforms(gl, state, program));
    }

    static uint Compile(GL gl, ShaderSource source, ShaderType type, string text)
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0) return shader;
        var message = source.Explain(gl.GetShaderInfoLog(shader));
        gl.DeleteShader(shader);
        throw new ShaderException($"Shader \"{source.Name}\" does not compile: {message}");
    }

    static GLUniform[] FindUniforms(GL gl, GLState state, uint program)
    {
        // Uniform1 writes to the program in use, so it has to be this one before the samplers get
        // their units.
        state.UseProgram(program);
        var uniforms = new GLUniform[gl.GetProgram(program, ProgramPropertyARB.ActiveUniforms)];
        // A float followed by two samplers gets units 0, 1 and 2; only those of the samplers are
        // used.
        var unit = 0;
        for (var i = 0u; i < uniforms.Length; i++)
        {
            var name = gl.GetActiveUniform(program, i, out _, out var type);
            var location = gl.GetUniformLocation(program, name);
            var isTexture = type is UniformType.Sampler2D or UniformType.Sampler2DArray;
            // Unit 0 is for textures being changed; each sampler keeps its own unit for good.
            if (isTexture) gl.Uniform1(location, ++unit);
            // The id made from the name is what a draw looks up in its values.
            uniforms[i] = new GLUniform(Shader.Id(name), location, type, unit);
        }
        return uniforms;
    }
}
