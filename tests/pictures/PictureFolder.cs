namespace Whale.Tests.Pictures;

/// <summary>
/// Stores pictures of all scenes. A new picture is compared with the last one of the same scene and the same moment, such as "child-0030".
/// </summary>
static class PictureFolder
{
    static readonly string Root = Path.GetFullPath("../../../../.build/pictures", AppContext.BaseDirectory);

    static readonly string LastPictures = Path.Combine(Root, "last");

    /// <summary>Folder for new pictures that look different, until somebody accepts them.</summary>
    static readonly string NewPictures = Path.Combine(Root, "new");

    /// <summary>Folder for pictures that show the last one and the new one side by side.</summary>
    static readonly string ComparedPictures = Path.Combine(Root, "compared");

    public static bool HasLastPictures(string scene) => FilesOf(scene, LastPictures).Length > 0;

    /// <summary>Replaces the last pictures of a scene by the new ones that look different.</summary>
    public static void AcceptNewPictures(string scene)
    {
        foreach (var file in FilesOf(scene, NewPictures))
        {
            var lastFile = Path.Combine(LastPictures, Path.GetFileName(file));
            File.Move(file, lastFile, overwrite: true);
        }
        DeleteNewPictures(scene);
    }

    /// <summary>Deletes the new pictures of a scene, and those that compare them with the last ones.</summary>
    public static void DeleteNewPictures(string scene)
    {
        foreach (var file in FilesOf(scene, NewPictures)) File.Delete(file);
        foreach (var file in FilesOf(scene, ComparedPictures)) File.Delete(file);
    }

    static string[] FilesOf(string scene, string folder) =>
        Directory.Exists(folder) ? Directory.GetFiles(folder, $"{scene}-*.png") : [];

    /// <summary>
    /// Compares a new picture with the last one. If they look different, returns the path of a picture that shows both, otherwise null. If
    /// there is no last picture, the new one is stored as the last.
    /// </summary>
    public static string? Compare(Screenshot newPicture, string scene, string moment)
    {
        var name = $"{scene}-{moment}.png";
        var lastFile = PathIn(LastPictures, name);
        if (!File.Exists(lastFile))
        {
            newPicture.Save(lastFile);
            return null;
        }

        using var comparison = new PictureComparison(lastFile, newPicture);
        if (!comparison.IsDifferent) return null;

        newPicture.Save(PathIn(NewPictures, name));
        var comparedFile = PathIn(ComparedPictures, name);
        comparison.Save(comparedFile);
        return comparedFile;
    }

    static string PathIn(string folder, string name)
    {
        Directory.CreateDirectory(folder);
        return Path.Combine(folder, name);
    }
}
