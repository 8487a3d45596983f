namespace Whale.Characters;

/// <summary>The meshes of an <see cref="Animal"/>.</summary>
public sealed class AnimalKind
{
    public static AnimalKind Fox { get; } = new("#FF8A3D", "#FFF3E2", "#5B3A2E", Pointed("#FF8A3D", 0.6f), "#D9662A", Tail("#FF8A3D", "#FFF3E2"));
    public static AnimalKind Rabbit { get; } = new("#F6F0FF", "#FFFFFF", "#FF9DBB", Long("#F6F0FF"), "#E3D8F5", Puff("#FFFFFF"));
    public static AnimalKind Panda { get; } = new("#FBFBFF", "#FFFFFF", "#3B4158", Round("#3B4158"), "#3B4158", Patches("#3B4158"));
    public static AnimalKind Pig { get; } = new("#FFA9C2", "#FFD3DF", "#F07A9E", Pointed("#FF8FB0", 0.4f), "#F587A8", Puff("#FF8FB0"));
    public static AnimalKind Cat { get; } = new("#8FA3C8", "#F2F5FF", "#FF8FA8", Pointed("#8FA3C8", 0.5f), "#7488B0", Tail("#7488B0", "#F2F5FF"));
    public static AnimalKind Bear { get; } = new("#B9794A", "#F3D3A8", "#4A2F22", Round("#B9794A"), "#96602F", Puff("#96602F"));

    /// <param name="ear">Mesh of the right ear.</param>
    AnimalKind(string fur, string belly, string nose, Mesh ear, string limbs, Mesh more)
    {
        Limb = Mesh.Sphere.Scaled(0.28f, 0.5f, 0.32f).Moved(0, -0.12f, 0.02f).Painted(Color.Hex(limbs));
        Body = Mesh.Join(
            Ball(0.86f, 0.92f, 0.74f, 0, 0.68f, 0, fur), Ball(0.6f, 0.68f, 0.3f, 0, 0.64f, 0.27f, belly),
            Ball(1.16f, 1, 1, 0, 1.4f, 0.03f, fur), Ball(0.56f, 0.4f, 0.36f, 0, 1.22f, 0.42f, belly),
            Bead(0.17f, 0.13f, 0, 1.3f, 0.6f, nose),
            Both(Bead(0.17f, 0.22f, 0.27f, 1.46f, 0.49f, "#2B2540")), Both(Bead(0.06f, 0.06f, 0.25f, 1.51f, 0.55f, "#FFFFFF")),
            Both(Bead(0.2f, 0.12f, 0.42f, 1.27f, 0.4f, "#FF9DB0")),
            Both(ear), more);
    }

    internal Mesh Body { get; }

    /// <summary>Mesh of an arm or leg, which hangs down from its joint.</summary>
    internal Mesh Limb { get; }

    static Mesh Pointed(string color, float height) => Mesh.Join(
        Mesh.Cone.Scaled(0.42f, height, 0.24f).Painted(Color.Hex(color)),
        Mesh.Cone.Scaled(0.24f, height * 0.7f, 0.14f).Moved(0, -0.03f, 0.08f).Painted(Color.Hex("#FFC7CF"))).Rotated(0, 0, -20).Moved(0.38f, 1.9f, 0);

    static Mesh Long(string color) => Mesh.Join(
        Ball(0.26f, 0.9f, 0.2f, 0, 0, 0, color), Ball(0.14f, 0.66f, 0.1f, 0, 0, 0.08f, "#FFC7DA")).Rotated(0, 0, -9).Moved(0.24f, 2.16f, 0);

    static Mesh Round(string color) => Ball(0.4f, 0.4f, 0.2f, 0.42f, 1.8f, 0, color);
    static Mesh Patches(string color) => Both(Mesh.Sphere.Scaled(0.3f, 0.38f, 0.12f).Rotated(0, 0, -25).Moved(0.28f, 1.44f, 0.44f).Painted(Color.Hex(color)));
    static Mesh Puff(string color) => Ball(0.3f, 0.3f, 0.3f, 0, 0.5f, -0.42f, color);

    static Mesh Tail(string color, string tip) => Mesh.Join(
        Mesh.Sphere.Scaled(0.3f, 0.3f, 0.8f).Rotated(35, 0, 0).Moved(0, 0.66f, -0.62f).Painted(Color.Hex(color)),
        Ball(0.24f, 0.24f, 0.3f, 0, 0.88f, -0.92f, tip));

    static Mesh Both(Mesh right) => Mesh.Join(right, right.Scaled(-1, 1, 1));

    static Mesh Ball(float width, float height, float depth, float x, float y, float z, string color) =>
        Mesh.Sphere.Scaled(width, height, depth).Moved(x, y, z).Painted(Color.Hex(color));

    static Mesh Bead(float width, float height, float x, float y, float z, string color) =>
        Mesh.LowPolySphere.Scaled(width, height, 0.1f).Moved(x, y, z).Painted(Color.Hex(color));
}
