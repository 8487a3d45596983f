using System.Text;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>A program that the graphics card runs, and the numbers that it reads by name.</summary>
unsafe class ShaderProgram
{
    // What OpenGL calls a vertex shader and a fragment shader.
    const int CornerCode = 0x8B31, PixelCode = 0x8B30;

    readonly uint id;
    readonly Dictionary<string, int> places = [];

    /// <param name="corners">Runs for each corner of what is drawn.</param>
    /// <param name="pixels">Runs for each pixel of the window that it covers.</param>
    public ShaderProgram(string corners, string pixels)
    {
        var (ofCorners, ofPixels) = (Compile(corners, CornerCode), Compile(pixels, PixelCode));
        id = ofCorners > 0 && ofPixels > 0 ? Rlgl.LoadShaderProgram(ofCorners, ofPixels) : 0;
        IsFaulty = id == 0;
        if (IsFaulty) id = Rlgl.GetShaderIdDefault();
    }

    /// <summary>Whether the card can't make sense of it; it then draws in plain colours.</summary>
    public bool IsFaulty { get; }

    public void Use() => Rlgl.EnableShader(id);

    public void Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float);
    public void Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2);
    public void Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3);
    public void Set(string name, Color value) => Set(name, &value, ShaderUniformDataType.Vec4);
    public void Set(string name, in Matrix4x4 value) => Rlgl.SetUniformMatrix(Place(name), Matrix4x4.Transpose(value));

    void Set(string name, void* value, ShaderUniformDataType type) => Rlgl.SetUniform(Place(name), value, (int)type, 1);

    static uint Compile(string code, int kind)
    {
        fixed (byte* text = Encoding.UTF8.GetBytes("#version 330\n" + code + "\0")) return Rlgl.CompileShader((sbyte*)text, kind);
    }

    int Place(string name)
    {
        if (places.TryGetValue(name, out var place)) return place;
        fixed (byte* text = Encoding.UTF8.GetBytes(name + "\0")) return places[name] = Rlgl.GetLocationUniform(id, (sbyte*)text);
    }
}
