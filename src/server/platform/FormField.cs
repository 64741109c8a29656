/*
 * Copies the value of one field from a URL-encoded form to a file, decoding it on the way. Save
 * reads piece by piece and gives each to a Reader, whose fields carry the state along, so that a
 * name, a value or an escape may be split between pieces. Read returns a view of a buffer that it
 * uses again, so the result has to be written before the next call.
 */
using System.Globalization;
using System.Text;

namespace Snoutkin.Server;

/// <summary>Writes one field of a posted form to a file while it arrives: a log is too large to be held in memory several times.</summary>
internal static class FormField
{
    /// <summary>
    /// Only the first 64 letters of a name are kept, so the wanted field's name has to be shorter
    /// than that.
    /// </summary>
    private const int PieceLength = 65536, LongestName = 64;

    public static async Task Save(Stream form, string field, Stream file, CancellationToken stop)
    {
        var reader = new Reader(field);
        byte[] piece = new byte[PieceLength];
        while (await form.ReadAsync(piece, stop) is > 0 and int length)
            await file.WriteAsync(reader.Read(piece.AsSpan(0, length)), stop);
    }

    private sealed class Reader(string field)
    {
        /// <summary>
        /// A byte read gives at most one byte here, even when it completes an escape from the piece
        /// before, so a full piece fits.
        /// </summary>
        private readonly byte[] _found = new byte[PieceLength + 2];
        private readonly StringBuilder _name = new();
        private string _escape = "";
        private bool _isInValue, _isWanted, _isOver;

        public ReadOnlyMemory<byte> Read(ReadOnlySpan<byte> piece)
        {
            int count = 0;
            foreach (byte letter in piece)
                if (letter == '&')
                    EndField();
                else if (_isInValue)
                    count += _isWanted ? Decode(letter, count) : 0;
                else if (letter == '=')
                    (_isInValue, _isWanted) = (true, !_isOver && _name.ToString() == field);
                else if (_name.Length < LongestName)
                    _name.Append((char)letter);
            return _found.AsMemory(0, count);
        }

        /// <summary>The first field of that name counts.</summary>
        private void EndField()
        {
            _isOver |= _isWanted;
            (_isInValue, _isWanted, _escape) = (false, false, "");
            _name.Clear();
        }

        /// <returns>How many letters it has given.</returns>
        private int Decode(byte letter, int at)
        {
            if (_escape.Length == 0 && letter != '%')
            {
                _found[at] = letter == '+' ? (byte)' ' : letter;
                return 1;
            }
            // For "%41", the first two letters give nothing and the third gives the single byte
            // "A".
            _escape += (char)letter;
            if (_escape.Length < 3)
                return 0;
            bool isByte = byte.TryParse(_escape.AsSpan(1), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out byte value);
            _escape = "";
            // A broken escape such as "%zz" becomes one question mark.
            _found[at] = isByte ? value : (byte)'?';
            return 1;
        }
    }
}
