namespace Whale.Characters;

/// <summary>The meshes of an <see cref="Animal"/>.</summary>
public sealed class AnimalKind
{
    public static AnimalKind Fox { get; } = new(
        fur: "#FF8A3D", belly: "#FFF3E2", nose: "#5B3A2E", limbs: "#D9662A",
        rightEar: PointedEar("#FF8A3D", height: 0.6f), extra: LongTail("#FF8A3D", tip: "#FFF3E2"));

    public static AnimalKind Rabbit { get; } = new(
        fur: "#F6F0FF", belly: "#FFFFFF", nose: "#FF9DBB", limbs: "#E3D8F5",
        rightEar: LongEar("#F6F0FF"), extra: RoundTail("#FFFFFF"));

    public static AnimalKind Panda { get; } = new(
        fur: "#FBFBFF", belly: "#FFFFFF", nose: "#3B4158", limbs: "#3B4158",
        rightEar: RoundEar("#3B4158"), extra: EyePatches("#3B4158"));

    public static AnimalKind Pig { get; } = new(
        fur: "#FFA9C2", belly: "#FFD3DF", nose: "#F07A9E", limbs: "#F587A8",
        rightEar: PointedEar("#FF8FB0", height: 0.4f), extra: RoundTail("#FF8FB0"));

    public static AnimalKind Cat { get; } = new(
        fur: "#8FA3C8", belly: "#F2F5FF", nose: "#FF8FA8", limbs: "#7488B0",
        rightEar: PointedEar("#8FA3C8", height: 0.5f), extra: LongTail("#7488B0", tip: "#F2F5FF"));

    public static AnimalKind Bear { get; } = new(
        fur: "#B9794A", belly: "#F3D3A8", nose: "#4A2F22", limbs: "#96602F",
        rightEar: RoundEar("#B9794A"), extra: RoundTail("#96602F"));

    /// <param name="extra">A part that only some animals have, such as a tail.</param>
    AnimalKind(string fur, string belly, string nose, string limbs, Mesh rightEar, Mesh extra)
    {
        Limb = Mesh.Sphere.Scaled(0.28f, 0.5f, 0.32f).Moved(0, -0.12f, 0.02f).Painted(Color.Hex(limbs));

        // The numbers are the width, height and depth of each part, and then its position. Beads have a fixed depth.
        var trunk = Ball(0.86f, 0.92f, 0.74f, 0, 0.68f, 0, fur);
        var bellyPatch = Ball(0.6f, 0.68f, 0.3f, 0, 0.64f, 0.27f, belly);
        var head = Ball(1.16f, 1, 1, 0, 1.4f, 0.03f, fur);
        var muzzle = Ball(0.56f, 0.4f, 0.36f, 0, 1.22f, 0.42f, belly);
        var noseTip = Bead(0.17f, 0.13f, 0, 1.3f, 0.6f, nose);
        var rightEye = Bead(0.17f, 0.22f, 0.27f, 1.46f, 0.49f, "#2B2540");
        var rightGlint = Bead(0.06f, 0.06f, 0.25f, 1.51f, 0.55f, "#FFFFFF");
        var rightCheek = Bead(0.2f, 0.12f, 0.42f, 1.27f, 0.4f, "#FF9DB0");
        Body = Mesh.Join(
            trunk, bellyPatch, head, muzzle, noseTip,
            Both(rightEye), Both(rightGlint), Both(rightCheek), Both(rightEar), extra);
    }

    /// <summary>Mesh of the whole animal without its arms and legs.</summary>
    internal Mesh Body { get; }

    /// <summary>Mesh of an arm or leg, which hangs down from its joint.</summary>
    internal Mesh Limb { get; }

    // ---- Right ears ----

    static Mesh PointedEar(string color, float height)
    {
        var outside = Mesh.Cone.Scaled(0.42f, height, 0.24f).Painted(Color.Hex(color));
        var inside = Mesh.Cone.Scaled(0.24f, height * 0.7f, 0.14f).Moved(0, -0.03f, 0.08f).Painted(Color.Hex("#FFC7CF"));
        return Mesh.Join(outside, inside).Rotated(0, 0, -20).Moved(0.38f, 1.9f, 0);
    }

    static Mesh LongEar(string color)
    {
        var outside = Ball(0.26f, 0.9f, 0.2f, 0, 0, 0, color);
        var inside = Ball(0.14f, 0.66f, 0.1f, 0, 0, 0.08f, "#FFC7DA");
        return Mesh.Join(outside, inside).Rotated(0, 0, -9).Moved(0.24f, 2.16f, 0);
    }

    static Mesh RoundEar(string color) => Ball(0.4f, 0.4f, 0.2f, 0.42f, 1.8f, 0, color);

    // ---- Extras ----

    static Mesh EyePatches(string color)
    {
        var rightPatch = Mesh.Sphere.Scaled(0.3f, 0.38f, 0.12f).Rotated(0, 0, -25).Moved(0.28f, 1.44f, 0.44f);
        return Both(rightPatch.Painted(Color.Hex(color)));
    }

    static Mesh RoundTail(string color) => Ball(0.3f, 0.3f, 0.3f, 0, 0.5f, -0.42f, color);

    static Mesh LongTail(string color, string tip) => Mesh.Join(
        Mesh.Sphere.Scaled(0.3f, 0.3f, 0.8f).Rotated(35, 0, 0).Moved(0, 0.66f, -0.62f).Painted(Color.Hex(color)),
        Ball(0.24f, 0.24f, 0.3f, 0, 0.88f, -0.92f, tip));

    // ---- Shapes ----

    /// <summary>Adds the mirror image of a part to the left side.</summary>
    static Mesh Both(Mesh right) => Mesh.Join(right, right.Scaled(-1, 1, 1));

    static Mesh Ball(float width, float height, float depth, float x, float y, float z, string color) =>
        Mesh.Sphere.Scaled(width, height, depth).Moved(x, y, z).Painted(Color.Hex(color));

    /// <summary>Creates a small, flat ball for the face.</summary>
    static Mesh Bead(float width, float height, float x, float y, float z, string color) =>
        Mesh.LowPolySphere.Scaled(width, height, 0.1f).Moved(x, y, z).Painted(Color.Hex(color));
}
