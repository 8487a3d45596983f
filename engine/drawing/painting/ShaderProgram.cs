using System.Text;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>A shader program with its uniforms, the parameters that are set by name.</summary>
unsafe class ShaderProgram
{
    /// <summary>GL_VERTEX_SHADER</summary>
    const int VertexShader = 0x8B31;

    /// <summary>GL_FRAGMENT_SHADER</summary>
    const int FragmentShader = 0x8B30;

    readonly uint id;
    readonly Dictionary<string, int> uniforms = [];

    /// <param name="vertexCode">GLSL code that runs for each vertex.</param>
    /// <param name="fragmentCode">GLSL code that runs for each pixel that is drawn.</param>
    public ShaderProgram(string vertexCode, string fragmentCode)
    {
        var vertexShader = Compile(vertexCode, VertexShader);
        var fragmentShader = Compile(fragmentCode, FragmentShader);
        var isCompiled = vertexShader > 0 && fragmentShader > 0;
        if (isCompiled) id = Rlgl.LoadShaderProgram(vertexShader, fragmentShader);
        IsFaulty = id == 0;
        if (IsFaulty) id = Rlgl.GetShaderIdDefault();
    }

    /// <summary>Whether the code has failed to compile. Raylib's default shader is then used instead.</summary>
    public bool IsFaulty { get; }

    public void Use() => Rlgl.EnableShader(id);

    public void Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float);
    public void Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2);
    public void Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3);
    public void Set(string name, Color value) => Set(name, &value, ShaderUniformDataType.Vec4);

    // In .NET, a vector is a row to the left of the matrix. In a shader, it is a column to the right. So the matrix has to be transposed.
    public void Set(string name, in Matrix4x4 value) => Rlgl.SetUniformMatrix(Uniform(name), Matrix4x4.Transpose(value));

    void Set(string name, void* value, ShaderUniformDataType type) => Rlgl.SetUniform(Uniform(name), value, (int)type, 1);

    static uint Compile(string code, int kind)
    {
        var bytes = Encoding.UTF8.GetBytes("#version 330\n" + code + "\0");
        fixed (byte* text = bytes) return Rlgl.CompileShader((sbyte*)text, kind);
    }

    /// <summary>Returns the number by which the graphics card knows a uniform.</summary>
    int Uniform(string name)
    {
        if (uniforms.TryGetValue(name, out var knownLocation)) return knownLocation;

        int location;
        fixed (byte* text = Encoding.UTF8.GetBytes(name + "\0")) location = Rlgl.GetLocationUniform(id, (sbyte*)text);
        uniforms[name] = location;
        return location;
    }
}
