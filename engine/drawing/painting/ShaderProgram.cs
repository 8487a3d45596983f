using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>A program that the graphics card runs, and the numbers that it reads by name.</summary>
unsafe class ShaderProgram
{
    readonly uint id;
    readonly Dictionary<string, int> places = [];

    /// <param name="corners">Runs for each corner of what is drawn.</param>
    /// <param name="pixels">Runs for each pixel of the window that it covers.</param>
    public ShaderProgram(string corners, string pixels)
    {
        fixed (byte* ofCorners = Encoding.UTF8.GetBytes("#version 330\n" + corners + "\0"))
        fixed (byte* ofPixels = Encoding.UTF8.GetBytes("#version 330\n" + pixels + "\0"))
            id = Rlgl.LoadShaderCode((sbyte*)ofCorners, (sbyte*)ofPixels);
    }

    /// <summary>Whether the card can't make sense of it; it then draws all in plain colours.</summary>
    public bool IsFaulty => id == Rlgl.GetShaderIdDefault();

    public void Use() => Rlgl.EnableShader(id);

    public void Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float);
    public void Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2);
    public void Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3);
    public void Set(string name, Color value) => Set(name, &value, ShaderUniformDataType.Vec4);
    public void Set(string name, in Matrix4x4 value) => Rlgl.SetUniformMatrix(Place(name), Matrix4x4.Transpose(value));

    void Set(string name, void* value, ShaderUniformDataType type) => Rlgl.SetUniform(Place(name), value, (int)type, 1);

    int Place(string name)
    {
        if (places.TryGetValue(name, out var place)) return place;
        fixed (byte* text = Encoding.UTF8.GetBytes(name + "\0")) return places[name] = Rlgl.GetLocationUniform(id, (sbyte*)text);
    }
}
