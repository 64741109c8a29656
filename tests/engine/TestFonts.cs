/*
 * Loads the fonts for the tests once: it climbs from the program's folder to the one that holds
 * Snoutkin.slnx, lets npm fetch the font packages if their folder is missing, and hands each file
 * to Font.
 */
using System.Diagnostics;

namespace Snoutkin.Engine.Tests;

internal static class TestFonts
{
    private static readonly string[] Files =
        ["baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf", "prompt/800ExtraBold/Prompt_800ExtraBold.ttf", "noto-sans-sc/900Black/NotoSansSC_900Black.ttf"];

    public static void Load()
    {
        if (Font.Default != null)
            return;
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Snoutkin.slnx")))
            folder = Path.GetDirectoryName(folder)!;
        string content = Path.Combine(folder, "content"), packages = Path.Combine(content, "node_modules/@expo-google-fonts");
        if (!Directory.Exists(packages))
            Process.Start(new ProcessStartInfo("npm", "ci --ignore-scripts --fetch-retries=0") { WorkingDirectory = content })!.WaitForExit();
        foreach (string file in Files)
        {
            var font = Font.Load(file, File.ReadAllBytes(Path.Combine(packages, file)))!;
            // The first of Files becomes the default and each one a fallback, so their order
            // matters.
            Font.Default ??= font;
            Font.AddFallback(font);
        }
    }
}
