"""For the tools that paint."""
import struct
import zlib


def chunk(kind, body):
    return struct.pack(">I", len(body)) + kind + body + struct.pack(">I", zlib.crc32(kind + body))


def write_png(path, rows, with_alpha=False):
    """Each row holds three bytes a pixel, or four with alpha."""
    head = struct.pack(">IIBBBBB", len(rows[0]) // (4 if with_alpha else 3), len(rows), 8, 6 if with_alpha else 2, 0, 0, 0)
    pixels = zlib.compress(b"".join(b"\0" + row for row in rows), 9)
    with open(path, "wb") as file:
        file.write(b"\x89PNG\r\n\x1a\n" + chunk(b"IHDR", head) + chunk(b"IDAT", pixels) + chunk(b"IEND", b""))
