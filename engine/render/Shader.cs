/*
 * Builds a program from a vertex and a fragment source, and sets its parameters. The constructor
 * compiles both, links them and throws with the driver's log if a step fails. Later, Find gives
 * the place of a parameter and Set writes to it, but to the program in use, so Use must come
 * first.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace OrrinKRAE.Engine;

/// <summary>A program of the graphics card, with its parameters by name.</summary>
internal sealed unsafe class Shader
{
    private readonly GL _gl;
    private readonly uint _program;

    public Shader(Gpu gpu, string vertex, string fragment, params ReadOnlySpan<string> defines)
    {
        _gl = gpu.Gl;
        // The version must be the first line of a shader, so the defines follow it and the source
        // comes last.
        string head = "#version 330 core\n";
        foreach (string define in defines)
            head += $"#define {define}\n";
        _program = _gl.CreateProgram();
        uint first = Compile(ShaderType.VertexShader, head + vertex);
        uint second = Compile(ShaderType.FragmentShader, head + fragment);
        _gl.AttachShader(_program, first);
        _gl.AttachShader(_program, second);
        _gl.LinkProgram(_program);
        if (_gl.GetProgram(_program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException("A shader can't be linked: " + _gl.GetProgramInfoLog(_program));
        // Once linked, the program no longer needs them; OpenGL frees them when the program goes.
        _gl.DeleteShader(first);
        _gl.DeleteShader(second);
    }

    public void Use() => _gl.UseProgram(_program);

    /// <summary>
    /// Gives -1 for a name that the linked program does not use; OpenGL ignores values set there.
    /// </summary>
    public int Find(string name) => _gl.GetUniformLocation(_program, name);

    public void Set(int place, in Matrix4x4 value)
    {
        // Not transposed: the rows in memory become columns in the shader, which therefore
        // multiplies matrix by vector.
        fixed (Matrix4x4* matrix = &value)
            _gl.UniformMatrix4(place, 1, false, (float*)matrix);
    }

    public void Set(int place, Vector4 value) => _gl.Uniform4(place, value);

    public void Set(int place, Color value) => _gl.Uniform4(place, value.Vector);

    public void Set(int place, int value) => _gl.Uniform1(place, value);

    public void Set(int place, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            _gl.Uniform4(place, (uint)values.Length, (float*)first);
    }

    private uint Compile(ShaderType type, string source)
    {
        uint shader = _gl.CreateShader(type);
        _gl.ShaderSource(shader, source);
        _gl.CompileShader(shader);
        if (_gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException("A shader can't be compiled: " + _gl.GetShaderInfoLog(shader));
        return shader;
    }
}
