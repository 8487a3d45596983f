using Whale.App;

namespace Whale.Tests.Pictures;

/// <summary>Lists the scenes that look different from their last pictures.</summary>
static class PictureList
{
    /// <summary>Prints a line for each scene, or only for the named ones. Returns 1 if a scene looks different.</summary>
    public static int Print(string[] names)
    {
        if (names is [var onlyScene])
        {
            var isSame = PrintScene(onlyScene);
            return isSame ? 0 : 1;
        }

        var scenes = names is [] ? [.. Scenes.All.Select(scene => scene.Name)] : names;
        var differentScenes = SceneProcesses.Run("--pictures", scenes);
        Console.WriteLine($"{differentScenes.Count} of {scenes.Length} scenes look different or have failed");
        foreach (var scene in differentScenes.Order()) Console.WriteLine(scene);
        return differentScenes.Count == 0 ? 0 : 1;
    }

    /// <summary>Replaces the last pictures of all scenes, or only of the named ones, by the new ones.</summary>
    public static int Accept(string[] names)
    {
        foreach (var scene in names is [] ? Scenes.All.Select(scene => scene.Name) : names) PictureFolder.AcceptNewPictures(scene);
        return 0;
    }

    /// <summary>Prints a line for a scene. Returns whether it looks the same as in its last pictures.</summary>
    static bool PrintScene(string scene)
    {
        var isNew = !PictureFolder.HasLastPictures(scene);
        PictureFolder.DeleteNewPictures(scene);
        var comparisons = new PictureTour(scene).FindDifferences();
        Console.WriteLine($"{scene,-22} {Describe(comparisons, isNew)}");
        return comparisons.Count == 0;
    }

    static string Describe(IReadOnlyList<string> comparisons, bool isNew)
    {
        if (isNew) return "has its first pictures now, so there was nothing to compare";
        if (comparisons.Count == 0) return "looks the same";
        var firstComparison = Path.GetRelativePath(".", comparisons[0]);
        return $"looks different in {comparisons.Count} of its pictures: {firstComparison}";
    }
}
